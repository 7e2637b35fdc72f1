/*
 * Declares the table that gives a chapter's name by its id.
 */
import { int, table, text } from '../../core/table';

export const chapters = table('cfg_chapter', { id: int, name: text });
