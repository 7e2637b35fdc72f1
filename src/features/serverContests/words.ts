import { phrase, type Text } from '../../core/phrases';

/** Servers are named by their number. */
export const serverName = (id: number): Text => ['activity_120', [id]];
export const nameOf = (id: number): string => phrase(...serverName(id));
