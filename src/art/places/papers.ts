import { gradient, line, path, rect } from '../kit';
import type { Picture, Words } from '../picture';

/** Heading and text, in the three languages of the game. */
type Clause = readonly [string, string, string, chinese: string, english: string, arabic: string];

const agreement: Clause[] = [
  [
    '欢迎',
    'Welcome',
    'أهلًا بك',
    '进入游戏，即表示你同意以下各条。',
    'By entering the game you agree to the rules on this scroll.',
    'بدخولك اللعبة توافق على القواعد المكتوبة هنا.',
  ],
  [
    '账号',
    'Your account',
    'حسابك',
    '请妥善保管账号和密码，不要借给他人使用。',
    'Keep your account and password safe, and lend them to nobody.',
    'احفظ حسابك وكلمة مرورك، ولا تعرهما لأحد.',
  ],
  [
    '角色与物品',
    'Role and goods',
    'الأغراض',
    '角色、物品和货币只供游戏内使用，不能兑换现金。',
    "Roles, goods and currencies live in the game only and can't be turned into money.",
    'الشخصيات والأغراض والعملات للعب فقط، ولا تستبدل بالمال.',
  ],
  [
    '公平',
    'Fair play',
    'اللعب النزيه',
    '请勿使用外挂或利用漏洞；发现漏洞请告诉我们。',
    'Use no cheats and no programs that play for you. If you find a fault, tell us.',
    'لا تستخدم برامج الغش، وإن وجدت خللًا فأخبرنا.',
  ],
  [
    '言语',
    'Kind words',
    'الكلمة الطيبة',
    '请尊重他人，不发布辱骂、欺诈或违法的内容。',
    'Respect the other players: no insults, no fraud, nothing against the law.',
    'احترم الآخرين: لا إهانة ولا احتيال ولا ما يخالف القانون.',
  ],
  [
    '充值',
    'Purchases',
    'الشراء',
    '付款前请确认金额；未成年人须经监护人同意。',
    'Check the price before you pay. Minors need the consent of a guardian.',
    'تأكد من السعر قبل الدفع، وعلى القاصر أخذ موافقة ولي أمره.',
  ],
  [
    '退款',
    'Refunds',
    'استرداد المال',
    '退款按照你付款所用商店的规定办理。',
    'Refunds follow the rules of the shop through which you paid.',
    'يتم استرداد المال وفق قواعد المتجر الذي دفعت فيه.',
  ],
  [
    '维护',
    'Care and changes',
    'الصيانة',
    '游戏会更新和维护，我们会尽量提前通知。',
    'The game is changed and cared for from time to time. Where we can, we say so before.',
    'تحدث اللعبة وتصان من وقت لآخر، ونعلن ذلك مسبقًا ما أمكن.',
  ],
  [
    '违规',
    'Broken rules',
    'المخالفات',
    '违反规则的账号可能被禁言或停用。',
    'An account that breaks the rules may be muted or closed.',
    'قد يمنع الحساب المخالف من الكلام أو يغلق.',
  ],
  [
    '休息',
    'Rest',
    'الراحة',
    '适度游戏，注意休息。',
    'Play in good measure, and rest your eyes.',
    'العب باعتدال، وأرح عينيك.',
  ],
  [
    '修改',
    'New rules',
    'قواعد جديدة',
    '规则如有修改，将在游戏内公布。',
    'When these rules change, the new ones are shown in the game.',
    'إذا تغيرت هذه القواعد أعلنا الجديدة في اللعبة.',
  ],
  [
    '联系',
    'Ask us',
    'اسألنا',
    '如有疑问，请通过设置页面联系我们。',
    'If you have a question, reach us through the settings page.',
    'إن كان لديك سؤال فراسلنا من صفحة الإعدادات.',
  ],
];

const privacy: Clause[] = [
  [
    '概要',
    'In short',
    'باختصار',
    '我们只收集游戏所需的资料。',
    'We collect only what the game needs.',
    'نجمع ما تحتاجه اللعبة فقط.',
  ],
  [
    '账号资料',
    'Account',
    'الحساب',
    '登录时保存你的账号名称和编号。',
    'When you log in we keep the name and number of your account.',
    'عند دخولك نحفظ اسم حسابك ورقمه.',
  ],
  [
    '游戏资料',
    'Your play',
    'لعبك',
    '你的进度、物品和战绩保存在游戏服务器上。',
    'Progress, goods and battles are kept on the game server.',
    'يحفظ تقدمك وأغراضك ومعاركك على خادم اللعبة.',
  ],
  [
    '设备资料',
    'Your device',
    'جهازك',
    '系统类型和语言用于正确显示游戏。',
    'The kind of system and its language are used to show the game rightly.',
    'نستخدم نوع النظام ولغته لعرض اللعبة كما يجب.',
  ],
  [
    '聊天',
    'Chat',
    'الدردشة',
    '你在频道中说的话，其他玩家可以看到。',
    'What you say in a channel can be read by other players.',
    'ما تقوله في القنوات يراه اللاعبون الآخرون.',
  ],
  [
    '付款',
    'Payment',
    'الدفع',
    '付款由商店处理，我们不保存银行卡资料。',
    'Payments are handled by the shop. We keep no card data.',
    'يتولى المتجر الدفع، ولا نحفظ بيانات البطاقات.',
  ],
  [
    '本机保存',
    'On this device',
    'على هذا الجهاز',
    '语言、声音等设置保存在你的设备上。',
    'Settings such as language and sound are stored on your device.',
    'تحفظ إعدادات مثل اللغة والصوت على جهازك.',
  ],
  [
    '提供他人',
    'Sharing',
    'المشاركة',
    '除法律要求或服务必需外，不向他人提供资料。',
    'We give data to others only where the law or the service requires it.',
    'لا نعطي البيانات لغيرنا إلا إذا طلب القانون أو احتاجت الخدمة.',
  ],
  [
    '安全',
    'Safety',
    'الأمان',
    '我们采取合理措施保护你的资料。',
    'We take reasonable care to protect your data.',
    'نعتني بحماية بياناتك عناية معقولة.',
  ],
  [
    '儿童',
    'Children',
    'الأطفال',
    '儿童应在监护人同意后使用本游戏。',
    'Children should play only with the consent of a guardian.',
    'لا يلعب الأطفال إلا بموافقة ولي الأمر.',
  ],
  [
    '你的权利',
    'Your rights',
    'حقوقك',
    '你可以要求查看、更正或删除你的资料。',
    'You may ask to see, correct or delete your data.',
    'يمكنك طلب الاطلاع على بياناتك أو تصحيحها أو حذفها.',
  ],
  [
    '修改与联系',
    'Changes and contact',
    'التغييرات',
    '本说明如有修改，将在游戏内公布。',
    'Changes to this page are shown in the game. Write to us through the settings page.',
    'تعلن تغييرات هذه الصفحة في اللعبة، وراسلنا من الإعدادات.',
  ],
];

const width = 600;
const height = 300;

/** Breaks a text into lines of about `length` characters, at spaces if it has any. */
function wrap(text: string, length: number): string[] {
  const pieces = text.includes(' ') ? text.split(/(?<= )/) : [...text];
  const lines = [''];
  for (const piece of pieces) {
    const last = lines.length - 1;
    const closing = /^[，。；、！？]/.test(piece);
    if ((lines[last] + piece).trimEnd().length > length && !closing) lines.push(piece);
    else lines[last] += piece;
  }
  return lines.map((text) => text.trimEnd());
}

/** A section of a paper scroll. Sections join seamlessly. */
function stretch(
  [inChinese, inEnglish, inArabic, chinese, english, arabic]: Clause,
  number: number,
): Picture {
  const sheet = gradient('#FBF3E0', '#F6EACB', 'across');
  const lines: Words[] = [
    {
      text: `${number}  ${inChinese}  ${inEnglish}  ${inArabic}`,
      x: width / 2,
      y: 44,
      size: 28,
      color: '#2A1D18',
      face: 'title',
      width: 520,
    },
    ...wrap(chinese, 22).map(
      (text, i): Words => ({ text, x: width / 2, y: 104 + i * 32, size: 23, color: '#5A3A26' }),
    ),
  ];
  const next = lines.at(-1)!.y + 44;
  for (const [i, text] of wrap(english, 42).entries())
    lines.push({ text, x: width / 2, y: next + i * 32, size: 23, color: '#5A3A26', width: 530 });
  lines.push({
    text: `\u2067${arabic}\u2069`,
    x: width / 2,
    y: lines.at(-1)!.y + 44,
    size: 23,
    color: '#5A3A26',
    width: 530,
  });
  return {
    width,
    height,
    svg:
      sheet.defs +
      rect(0, 0, width, height, sheet.fill) +
      line('M8 0V300M592 0V300', '#CDB07A', 3) +
      line('M18 0V300M582 0V300', '#E3B65A', 1.4) +
      line('M170 72H280M320 72H430', '#CDB07A', 2) +
      path('M300 64L308 72L300 80L292 72Z', '#B5392E'),
    words: lines,
  };
}

export function paper(kind: string, number: number): Picture {
  const clauses = kind === 'private' ? privacy : agreement;
  return stretch(clauses[number - 1] ?? clauses[0]!, number);
}
