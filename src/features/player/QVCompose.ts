/*
 * Lets the player craft an item several times at once and shows what that costs. The slider drives
 * the material amounts, while item changes, new recipe data and a new day refresh the range and
 * the daily limit. The countdown of a seasonal recipe runs on its own timer. After a successful
 * request the gains fly up and the slider returns to one.
 */
import { clock, formatDuration } from '../../core/clock';
import { formatItemNum } from '../../core/numbers';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { time } from '../../engine/time';
import { CostBox } from '../../parts/CostBox';
import { ItemSummary } from '../../parts/ItemSummary';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { label, row } from '../../widgets/build';
import { button } from '../../widgets/button';
import { use } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { slider } from '../../widgets/slider';
import { recipes } from './tables';

const layout = dialog(
  'QVUICompose',
  { title: 'item_5' },
  {
    node_item: use(ItemSummary),
    lab_time: label('smallNumber'),
    lab_heading: label('heading', 'item_15'),
    node_materials: row(
      { item_1: use(CostBox), item_2: use(CostBox), item_3: use(CostBox), item_4: use(CostBox) },
      { gap: 24 },
    ),
    lab_limit: label('body'),
    slider_num: slider({ width: 600 }),
    btn_compose: button('item_11', { width: 260 }),
  },
);

export class QVCompose extends view('UI_Compose', layout) {
  protected override changesWith = ['S2C_SYNC_ITEMS', 'S2C_GET_COMPOSE_DATA', 'NEW_DAY_COME'] as const;

  protected override taps = this.onTaps({ btn_compose: () => this.compose() });

  override start(): void {
    this.ui.slider_num.onChange = () => this.showMaterials();
    time.every(1, () => this.showTime(), this.scope);
  }

  override refresh(): void {
    const { id } = this.params;
    const { ComposeProxy } = GameData;
    const { slider_num: slider, lab_limit: left } = this.ui;
    // A limit of 0 means that there is no daily limit, which hides the line about it.
    const limit = recipes.get(id)?.limit_number ?? 0;
    const most = ComposeProxy.getComposeNum(id);
    this.ui.node_item.show({ id });
    slider.format = (number) => phrase('compose_6', [number, most].map(formatItemNum));
    slider.setRange(Math.min(1, most), most);
    this.ui.btn_compose.isReady = most > 0;
    left.active = limit > 0;
    const today = ComposeProxy.leftToday(id);
    left.say('compose_3', { color: today > 0 ? tones.good : tones.bad, 0: today, 1: limit });
    // Called directly as well, so the materials are filled even if setting the range doesn't
    // trigger `onChange`.
    this.showMaterials();
    this.showTime();
  }

  private showMaterials(): void {
    // The slider stands at 0 when nothing can be crafted, but the cost of one should still show. A
    // material of 3 shows 3 at 0 and 12 at 4.
    const times = Math.max(1, this.ui.slider_num.value);
    const materials = recipes.get(this.params.id)?.materials ?? [];
    const { item_1, item_2, item_3, item_4 } = this.ui;
    // There are four cells, and those without a material are hidden.
    for (const [at, cell] of [item_1, item_2, item_3, item_4].entries()) {
      const material = materials[at];
      cell.active = material !== undefined;
      if (material) cell.show({ ...material, amount: material.amount * times });
    }
  }

  /** Time left for a seasonal recipe. */
  private showTime(): void {
    const end = GameData.ComposeProxy.seasonEnd(this.params.id);
    // An end of 0 marks a recipe without a season, so the time is hidden.
    this.ui.lab_time.active = end > 0;
    this.ui.lab_time.text = formatDuration(end - clock.now(), 'h:mm:ss');
  }

  private async compose(): Promise<void> {
    const { id } = this.params;
    // Read before waiting, because a refresh during the request can change the slider's range. The
    // gains then show the amount that was requested.
    const amount = this.ui.slider_num.value;
    const isDone = await this.whileValid(GameData.ComposeProxy.requestComposeItem(id, amount));
    if (!isDone) return;
    ports.flyItems([{ id, amount }], this.ui.btn_compose);
    this.ui.slider_num.value = 1;
    this.refresh();
  }
}
