import { time } from '../time';

const faces = ['700 24px "Noto Serif SC"', '400 24px "Noto Sans SC"', '700 24px "Noto Sans SC"'];
const arabicFaces = ['700 24px "Noto Naskh Arabic"', '400 24px "Noto Sans Arabic"'];

/** Seconds after which the device's own letters have to do. */
const patience = 10;

/** Brings the faces that this text needs, before it is painted. */
export async function loadFonts(sample: string): Promise<void> {
  const wanted = /[\u0600-\u06ff]/.test(sample) ? [...arabicFaces, ...faces] : faces;
  const loads = Promise.all(wanted.map((face) => document.fonts.load(face, sample).catch(() => [])));
  await new Promise<void>((resolve) => {
    const stopWaiting = time.after(patience, resolve);
    void loads.then(() => {
      stopWaiting();
      resolve();
    });
  });
}
