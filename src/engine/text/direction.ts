let fromRight = false;

/** Texts of a language that is written from right to left begin there; single words of it always read right. */
export function setTextDirection(startsRight: boolean): void {
  fromRight = startsRight;
}

export const isTextRtl = (): boolean => fromRight;
