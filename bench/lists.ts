/*
 * Takes two lists, ours and the peer's, through the same steps of a user: opening, loading further
 * pages, sorting. After each step the list is checked outside the timed part, so a wrong list
 * stops the measurement without adding to its time. The global measure returns one result for each
 * shape and step.
 */
import '../src/core/styles/styles';
import '../src/modules/jqtbs_VQ_VIEW_BASE';
import { checkList } from './checks';
import type { Contender, Shape } from './contender';
import { ownList } from './ownList';
import { peerList } from './peerList';
import { fetchPage } from './records';
import { medians, type Times, timeOf } from './timing';

const shapes: Record<string, Shape> = {
  'paging list': { pageSize: 45, isCards: false },
  'classic list of cards': { pageSize: 10, isCards: true },
};

/**
 * Together with the first page, 21 pages of 45 are exactly the 945 records that exist.
 */
const furtherPages = 20;

async function tryList(contender: Contender, shape: Shape): Promise<Times> {
  const { pageSize, isCards } = shape;
  const elem = document.querySelector('main') as HTMLElement;
  const list = contender(elem, shape);
  const first = await timeOf(list.open);
  checkList(list, fetchPage(0, pageSize, false), 'first');

  let further = 0;
  for (let page = 1; page <= furtherPages; page++) {
    further += await timeOf(async () => {
      await list.nextPage();
      await list.scrollToLastRow();
    });
    // Cards replace the page before them, while a table keeps it. After page 2, ten cards start at
    // record 20, but the table starts at 0 and holds 3 * 45 = 135 records.
    const start = isCards ? page * pageSize : 0;
    checkList(list, fetchPage(start, (page + 1) * pageSize - start, false), 'last');
  }

  // The user sorts with the head of the list, which the peer always keeps visible.
  scrollTo(0, 0);
  const sort = await timeOf(list.sort);
  checkList(list, fetchPage(0, pageSize, true), 'first');

  list.close();
  elem.replaceChildren();
  return { 'first page': first, [`${furtherPages} further pages`]: further, sort };
}

async function compare(shape: Shape, tries: number) {
  // The medians come in the order of the runs, ours first.
  const [own = {}, peer = {}] = await medians(
    [() => tryList(ownList, shape), () => tryList(peerList, shape)],
    tries,
  );
  return Object.keys(own).map((step) => ({ step, own: own[step], peer: peer[step] }));
}

async function measure(tries: number) {
  const results = [];
  for (const [list, shape] of Object.entries(shapes)) {
    for (const result of await compare(shape, tries)) results.push({ list, ...result });
  }
  return results;
}

Object.assign(globalThis, { measure });
