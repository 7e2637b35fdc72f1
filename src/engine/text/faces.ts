import { time } from '../time';

const faces = ['700 24px "Noto Serif SC"', '400 24px "Noto Sans SC"', '700 24px "Noto Sans SC"'];
const arabicFaces = ['700 24px "Noto Naskh Arabic"', '400 24px "Noto Sans Arabic"'];

/** Seconds until a system font is used instead. */
const fontTimeout = 10;

/** Loads the fonts that a text needs. */
export async function loadFonts(sample: string): Promise<void> {
  const wanted = /[\u0600-\u06ff]/.test(sample) ? [...arabicFaces, ...faces] : faces;
  const loads = Promise.all(wanted.map((face) => document.fonts.load(face, sample).catch(() => [])));
  await new Promise<void>((resolve) => {
    const stopWaiting = time.after(fontTimeout, resolve);
    void loads.then(() => {
      stopWaiting();
      resolve();
    });
  });
}
