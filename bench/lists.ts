import { ownList } from './ownList';
import { peerList } from './peerList';
import { pageSize, records } from './records';

type List = typeof ownList;
type Times = Record<string, number>;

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

async function tryList(list: List, elem: HTMLElement): Promise<Times> {
  const first = await timeOf(() => list.open(elem));
  let more = 0;
  for (let count = pageSize; count < records.length; count += pageSize) {
    more += await timeOf(list.more);
  }
  if (list.rowCount() !== records.length) throw new Error(`There are ${list.rowCount()} rows.`);
  const sort = await timeOf(list.sort);
  const clear = await timeOf(list.clear);
  if (list.rowCount() !== 0) throw new Error('Rows are left.');
  list.close();
  elem.replaceChildren();
  return { 'first page': first, 'more pages': more, sort, clear };
}

const median = (values: number[]): number =>
  values.sort((one, other) => one - other)[Math.floor(values.length / 2)] as number;

/** The first try does not count: the browser still compiles. */
async function measure(tries: number): Promise<Record<string, { own: number; peer: number }>> {
  const [ownPlace, peerPlace] = ['own', 'peer'].map((id) => document.getElementById(id));
  const results: { own: Times; peer: Times }[] = [];
  for (let count = 0; count <= tries; count++) {
    const own = await tryList(ownList, ownPlace as HTMLElement);
    const peer = await tryList(peerList as List, peerPlace as HTMLElement);
    if (count > 0) results.push({ own, peer });
  }
  const steps = Object.keys(results[0]?.own ?? {});
  return Object.fromEntries(
    steps.map((step) => [
      step,
      {
        own: median(results.map(({ own }) => own[step] as number)),
        peer: median(results.map(({ peer }) => peer[step] as number)),
      },
    ]),
  );
}

Object.assign(globalThis, { measure });
