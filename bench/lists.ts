import '../src/core/styles/styles';
import '../src/kit/styles/styles';
import { checkList } from './checks';
import type { Contender, Shape } from './contender';
import { ownList } from './ownList';
import { peerList } from './peerList';
import { fetchPage } from './records';

type Times = Record<string, number>;

const shapes: Record<string, Shape> = {
  'paging list': { pageSize: 45, isCards: false },
  'classic list of cards': { pageSize: 10, isCards: true },
};

const furtherPages = 20;

/** The frame that shows a change is drawn before the next message comes. */
const nextFrame = () =>
  new Promise<void>((resolve) => {
    requestAnimationFrame(() => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = () => resolve();
      port2.postMessage('');
    });
  });

async function timeOf(step: () => unknown): Promise<number> {
  await nextFrame();
  const start = performance.now();
  await step();
  await nextFrame();
  return performance.now() - start;
}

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
    const start = isCards ? page * pageSize : 0;
    checkList(list, fetchPage(start, (page + 1) * pageSize - start, false), 'last');
  }

  // The user sorts in the head of the list, which the peer keeps on the screen.
  scrollTo(0, 0);
  const sort = await timeOf(list.sort);
  checkList(list, fetchPage(0, pageSize, true), 'first');

  list.close();
  elem.replaceChildren();
  return { 'first page': first, [`${furtherPages} further pages`]: further, sort };
}

const median = (values: number[]): number =>
  values.toSorted((one, other) => one - other)[values.length >> 1] as number;

/** The lists take turns, so a busy machine slows both alike. */
async function compare(shape: Shape, tries: number) {
  const own: Times[] = [];
  const peer: Times[] = [];
  for (let count = 0; count <= tries; count++) {
    own.push(await tryList(ownList, shape));
    peer.push(await tryList(peerList, shape));
  }
  // The first try does not count: the browser still compiles.
  const usual = (all: Times[], step: string) =>
    median(all.slice(1).map((times) => times[step] as number));
  return Object.keys(own[0] ?? {}).map((step) => ({
    step,
    own: usual(own, step),
    peer: usual(peer, step),
  }));
}

async function measure(tries: number) {
  const results = [];
  for (const [list, shape] of Object.entries(shapes)) {
    for (const result of await compare(shape, tries)) results.push({ list, ...result });
  }
  return results;
}

Object.assign(globalThis, { measure });
