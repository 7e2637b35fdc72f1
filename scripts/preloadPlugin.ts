import type { Plugin } from 'vite';

/** Tells the page at once which files its first script is going to ask for. */
export function preloadPlugin(): Plugin {
  return {
    name: 'game-preload',
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {}, chunk }) {
        const files = new Set<string>();
        const add = (file: string) => {
          const part = bundle[file];
          if (part?.type !== 'chunk' || files.has(file)) return;
          files.add(file);
          part.imports.forEach(add);
        };
        chunk?.dynamicImports.forEach(add);
        return [...files]
          .filter((file) => !html.includes(file))
          .map((file) => ({
            tag: 'link',
            attrs: { rel: 'modulepreload', crossorigin: true, href: `./${file}` },
            injectTo: 'head',
          }));
      },
    },
  };
}
