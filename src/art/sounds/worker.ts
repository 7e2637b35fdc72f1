import { render, soundRecipes, wav } from '.';

/** Makes one sound beside the page, so that no frame waits for it. */
self.onmessage = ({ data: name }: MessageEvent<string>) => {
  postMessage(name in soundRecipes ? wav(render(name)) : undefined);
};
