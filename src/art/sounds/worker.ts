import { render, soundRecipes, wav } from '.';

/** Renders a sound in a worker, so that it doesn't delay frames. */
self.onmessage = ({ data: name }: MessageEvent<string>) => {
  postMessage(name in soundRecipes ? wav(render(name)) : undefined);
};
