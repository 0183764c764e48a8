import { median, medians, nextFrame, type Times, timeOf } from '../timing';
import { type Contender, type Field, fieldsOf } from './fields';
import { peerForm } from './peerForm';

/** Makes the browser press a real key. */
declare function pressKey(key: string): Promise<void>;

/** Collects the garbage. */
declare function gc(): void;

const counts = [30, 300, 900];
const comparedCount = 300;
const typedText = 'lamps';
const drawingLimit = 60_000;

const elem = document.querySelector('main') as HTMLElement;

const controls = () => [...elem.querySelectorAll<HTMLInputElement>('input, select')];

async function untilDrawn(count: number): Promise<void> {
  const limit = performance.now() + drawingLimit;
  while (controls().length < count) {
    if (performance.now() > limit) throw new Error(`${controls().length} of ${count} are drawn.`);
    await nextFrame();
  }
}

/** Throws unless each field has one control, in order and under its label. */
function checkFields(fields: Field[]): void {
  const labels = [...elem.querySelectorAll('label')];
  const shown = [
    ...new Set(labels.flatMap(({ textContent }) => textContent?.match(/Field \d+/) ?? [])),
  ];
  if (
    controls().length !== fields.length ||
    shown.join() !== fields.map(({ label }) => label).join()
  ) {
    throw new Error(`The form has ${controls().length} controls and the labels ${shown}.`);
  }
}

const timeOfNext = (event: string) =>
  new Promise<number>((resolve) => {
    addEventListener(event, () => resolve(performance.now()), { capture: true, once: true });
  });

/** A frame may be drawn between the events of one key, so the clock runs until the first frame after the effect. */
async function timeOfKey(key: string, effect: 'input' | 'focusout'): Promise<number> {
  await nextFrame();
  const start = timeOfNext('keydown');
  const end = timeOfNext(effect)
    .then(nextFrame)
    .then(() => performance.now());
  await pressKey(key);
  return (await end) - (await start);
}

async function tryForm(contender: Contender, count: number): Promise<Times> {
  const fields = fieldsOf(count);
  const form = contender(elem, fields);
  // Collects the garbage of the earlier form, so that it doesn't slow the next one.
  gc();
  const first = await timeOf(() => {
    form.open();
    return untilDrawn(count);
  });
  checkFields(fields);

  // The first field is a text, whose message could move everything below it.
  const { id } = fields[0] as Field;
  controls()[0]?.focus();
  const presses = [];
  for (const key of typedText) presses.push(await timeOfKey(key, 'input'));
  const leaving = await timeOfKey('Tab', 'focusout');
  if (form.valueAt(id) !== typedText) throw new Error(`The form holds "${form.valueAt(id)}".`);

  form.close();
  elem.replaceChildren();
  return { 'first picture': first, 'key press': median(presses), 'leaving the field': leaving };
}

/** Lets the page measure a binding's forms against those of the peer. */
export function compare(ownForm: Contender): void {
  const measure = (tries: number) => measureForms(ownForm, tries);
  Object.assign(globalThis, { measure });
}

async function measureForms(ownForm: Contender, tries: number) {
  const [peer, ...own] = await medians(
    [
      () => tryForm(peerForm, comparedCount),
      ...counts.map((count) => () => tryForm(ownForm, count)),
    ],
    tries,
  );
  return { peer, own: Object.fromEntries(counts.map((count, index) => [count, own[index]])) };
}
