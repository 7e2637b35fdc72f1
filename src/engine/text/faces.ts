const faces = ['700 24px "Noto Serif SC"', '400 24px "Noto Sans SC"', '700 24px "Noto Sans SC"'];
const arabicFaces = ['700 24px "Noto Naskh Arabic"', '400 24px "Noto Sans Arabic"'];

/** Brings the faces that this text needs, before it is painted. */
export async function loadFonts(sample: string): Promise<void> {
  const wanted = /[\u0600-\u06ff]/.test(sample) ? [...arabicFaces, ...faces] : faces;
  await Promise.all(wanted.map((face) => document.fonts.load(face, sample).catch(() => [])));
}
