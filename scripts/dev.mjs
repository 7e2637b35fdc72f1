// Runs the game from its source files, without a build.
import { fork } from 'node:child_process';

let server;
let isOver = false;

/**
 * Starts the server, and restarts it whenever it exits after a file change. It continues with the saved
 * world.
 */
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
// The terminal sends SIGINT to both processes.
process.on('SIGINT', end);
process.on('SIGTERM', () => {
  end();
  server.kill();
});
play(...process.argv.slice(2));
