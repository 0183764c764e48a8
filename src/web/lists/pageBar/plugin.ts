/*
 * Puts the page bar behind one jQuery method. An object of options makes a bar and stores it in
 * the element's data, and a name from the list calls that method on the stored bar. Errors end in
 * the log, and the caller gets undefined.
 */
import { LOGGER } from '#core/log/logger';
import { isObject } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { PageBar, type PageBarOptions } from './pageBar';

/** These methods return a number. All others return the element. */
const questions = ['getPagesCount', 'getItemsCount', 'getCurrentPage'] as const;

const methods = [
  ...questions,
  'selectPage',
  'prevPage',
  'nextPage',
  'destroy',
  'drawPage',
  'redraw',
  'disable',
  'enable',
  'updateItems',
  'updateItemsOnPage',
] as const;

type Question = (typeof questions)[number];
type Method = (typeof methods)[number];

declare global {
  interface JQuery {
    wuxPagination(options: PageBarOptions): this;
    wuxPagination(question: Question): number;
    wuxPagination(method: Exclude<Method, Question>, given?: number): this;
  }
}

/**
 * Checks against the list, so that inherited names such as constructor and the bar's private
 * methods can't be called.
 */
const isMethod = (name: unknown): name is Method => methods.includes(name as Method);

function run(elements: JQuery, command: unknown, given: number): unknown {
  const [host] = elements.get();
  if (isObject(command)) {
    if (host) elements.data('pagination', new PageBar(host, command));
    return elements;
  }
  if (!isMethod(command)) {
    LOGGER.error(`Method ${command} does not exist on the page bar.`);
    return undefined;
  }
  const answer = (elements.data('pagination') as PageBar)[command](given);
  // Methods without a result give undefined, so calls can be chained. A count of 0 is still
  // returned as a number.
  return answer ?? elements;
}

/** Makes a page bar in an element, or calls a method of the bar that it has. */
$.fn.wuxPagination = function wuxPagination(this: JQuery, command: unknown, given?: unknown) {
  try {
    return run(this, command, given as number) as never;
  } catch (error) {
    LOGGER.error(String(error));
    return undefined as never;
  }
};
