/** Account types, as sent to the gate. */
export const LoginType = { AccountPwd: 2, Facebook: 6, GooglePlay: 7, Quick: 8, QRN: 9 } as const;
export type LoginType = (typeof LoginType)[keyof typeof LoginType];

const platforms = [LoginType.Facebook, LoginType.GooglePlay, LoginType.QRN] as const;
/** Account types that are verified by an external provider. */
export type Platform = (typeof platforms)[number];
export const isPlatform = (type: number): type is Platform => platforms.some((each) => each === type);
