import type { Plugin } from 'vite';

/** Adds links that preload scripts: the first ones at once, those of the game on request, its art last. */
export function preloadPlugin(): Plugin {
  return {
    name: 'game-preload',
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {}, chunk }) {
        const partOf = (file: string) => {
          const part = bundle[file];
          return part?.type === 'chunk' ? part : undefined;
        };
        const named = new Set(Object.keys(bundle).filter((file) => html.includes(file)));
        /** Returns these files and all their imports, except for those already listed. */
        const name = (files: readonly string[]): string[] =>
          files.flatMap((file) => {
            const part = partOf(file);
            if (!part || named.has(file)) return [];
            named.add(file);
            return [file, ...name(part.imports)];
          });
        const link = (file: string, attrs: Record<string, string>) => ({
          tag: 'link',
          attrs: { ...attrs, crossorigin: true, href: `./${file}` },
          injectTo: 'head' as const,
        });
        const first = chunk?.dynamicImports ?? [];
        const early = name(first);
        const later = name(first.flatMap((file) => partOf(file)?.dynamicImports ?? []));
        const relOf = (file: string) => (partOf(file)?.name === 'art' ? 'last' : 'later');
        return [
          ...early.map((file) => link(file, { rel: 'modulepreload' })),
          ...later.map((file) => link(file, { rel: relOf(file), as: 'script' })),
        ];
      },
    },
  };
}
