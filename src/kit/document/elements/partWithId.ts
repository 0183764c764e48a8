import { $ } from '../jquery';
import { elementWithId } from '../markup/controls';

/** Finds a part of the app's page by its id, and never one of a text from outside. */
export const partWithId = (id: string): JQuery => $(elementWithId(id) ?? []);
