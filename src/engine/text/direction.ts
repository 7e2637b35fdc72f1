let isRtl = false;

/** Sets the base direction of texts. Words in the other direction are still ordered correctly. */
export function setTextDirection(rtl: boolean): void {
  isRtl = rtl;
}

export const isTextRtl = (): boolean => isRtl;
