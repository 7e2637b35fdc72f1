declare module 'subset-font' {
  /** Keeps of a font what these letters need. */
  export default function subsetFont(
    font: Buffer,
    letters: string,
    options: { targetFormat: 'woff2' },
  ): Promise<Buffer>;
}
