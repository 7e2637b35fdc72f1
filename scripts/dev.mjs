// The game for those who change its code, on their own machine: its files as they stand, without a build.
import { fork } from 'node:child_process';

let server;
let isOver = false;

/** The server reads its files once. When one of them has changed, it ends and another one goes on with its world. */
function play(...parameters) {
  let hasChanged = false;
  server = fork(new URL('devServer.mjs', import.meta.url), parameters);
  server.on('message', () => {
    hasChanged = true;
  });
  server.on('exit', (code) => (hasChanged && !isOver ? play() : process.exit(code ?? 1)));
}

const end = () => {
  isOver = true;
};
// The terminal tells both at once.
process.on('SIGINT', end);
process.on('SIGTERM', () => {
  end();
  server.kill();
});
play(...process.argv.slice(2));
