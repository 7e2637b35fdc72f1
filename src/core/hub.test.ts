import { afterEach, beforeEach, expect, it } from 'vitest';
import { setReporter } from '../engine/report';
import { Scope } from '../engine/scope';
import { hub, on } from './hub';
import { GameData, provide, resetServices, Service } from './services';

let scope: Scope;
let calls: string[];
const log = (name: string) => () => void calls.push(name);

beforeEach(() => {
  scope = new Scope();
  calls = [];
  resetServices(true);
});
afterEach(() => scope.end());

it('calls services before views, each by priority', () => {
  hub.on('BackToMainHome', log('last view'), scope, { priority: -2 });
  hub.on('BackToMainHome', log('view'), scope);
  hub.on('BackToMainHome', log('second view'), scope);
  hub.on('BackToMainHome', log('late service'), scope, { rank: 'service', priority: -1 });
  hub.on('BackToMainHome', log('service'), scope, { rank: 'service' });
  hub.send('BackToMainHome');
  expect(calls).toEqual(['service', 'view', 'second view', 'late service', 'last view']);
});

it('reports a failing listener and calls the others', () => {
  const reporter = setReporter((error, where) => calls.push(`${where}: ${error}`));
  const fail = () => {
    throw new Error('a slip');
  };
  hub.on('HeroNumChange', fail, scope);
  hub.on('HeroNumChange', (id) => calls.push(`hero ${id}`), scope);
  hub.send('HeroNumChange', 900003);
  setReporter(reporter);
  expect(calls).toEqual(['HeroNumChange: Error: a slip', 'hero 900003']);
});

it('sends an event only to the listeners of that moment', () => {
  const leaving = new Scope();
  hub.on('MainSceneLoaded', () => leaving.end(), scope);
  hub.on('MainSceneLoaded', log('leaving'), leaving);
  hub.on('MainSceneLoaded', () => hub.on('MainSceneLoaded', log('new'), scope), scope);
  hub.send('MainSceneLoaded');
  expect(calls).toEqual(['leaving']);
  hub.send('MainSceneLoaded');
  expect(calls).toEqual(['leaving', 'new']);
});

it('ends the services of a role at logout, except those that survive it', () => {
  class ChildProxy extends Service {
    protected override on = on({ ChildNumChange: log('role') });
  }
  class SoundProxy extends Service {
    static override readonly survivesReset = true;
    protected override on = on({ ChildNumChange: log('client') });
  }
  scope.add(provide({ ChildProxy, SoundProxy }));
  const services = GameData as unknown as Record<string, Service>;
  const before = [services.ChildProxy, services.SoundProxy];
  resetServices();
  hub.send('ChildNumChange');
  expect(calls).toEqual(['client']);
  expect([services.ChildProxy === before[0], services.SoundProxy === before[1]]).toEqual([false, true]);
  resetServices(true);
});
