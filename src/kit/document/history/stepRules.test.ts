/*
 * Runs StepRules against a simulated history. Steps only queue the number of an entry, and settle
 * reports the arrivals one by one, so steps can overlap. Each case is a text of events, compared
 * with a text of what the rules asked, decided and left on show.
 */
import { expect, it } from 'vitest';
import { type HistoryStep, StepRules } from './stepRules';

/** A browser without a page. It reports each step later, as real ones do. */
function openBrowser(start: number, spare?: number) {
  const told: string[] = [];
  let shown = start;
  /** The entries to which the browser is on its way. */
  const ahead: { number: number; isNew?: boolean }[] = [];
  let opened = '';
  let question: HistoryStep | undefined;

  const rules = new StepRules({
    mustStay(step) {
      // A window closes at the first step and lets the next one pass, while a form stays open and
      // asks each time.
      if (opened === '') return false;
      told.push(opened === 'form' ? 'ask' : 'close');
      if (opened === 'form') question = step;
      else opened = '';
      return true;
    },
    go: (steps) => void ahead.push({ number: shown + steps }),
    tellReturn: () => void told.push('return'),
  });

  const entryAt = (number: number, isNew = false) => ({
    number,
    isSpare: number === spare,
    isNew,
    address: `#${number}`,
  });

  function settle(): void {
    // The loop also reaches entries that go appends while it runs, so a detour ends within the
    // same call.
    for (const { number, isNew } of ahead) {
      // In "to 1 and link 2", the way back to 2 is still queued when the link has opened 2, and
      // must not count as another arrival.
      if (number === shown && !isNew) continue;
      const before = entryAt(shown);
      // This has to precede arrive, because go counts from the entry on show.
      shown = number;
      const outcome = rules.arrive(before, entryAt(number, isNew));
      if (outcome !== 'stay') told.push(`${outcome} ${number}`);
    }
    ahead.length = 0;
  }

  /** What the user or the app does, some with the number of an entry. */
  const events: Record<string, (given: string) => void> = {
    to: (number) => void ahead.push({ number: Number(number) }),
    link: (number) => void ahead.push({ number: Number(number), isNew: true }),
    open(what) {
      opened = what;
    },
    agree: () => question?.goOn(),
    stepBack: () => rules.go(-1),
  };

  return (sequence: string): string => {
    for (const turn of sequence.split(', ')) {
      for (const event of turn.split(' and ')) {
        const [name = '', given = ''] = event.split(' ');
        events[name]?.(given);
      }
      settle();
    }
    return [...told, `at ${shown}`].join(', ');
  };
}

// Events that follow a comma come when the browser has reported all that has happened before.
it.each([
  ['to 1, to 2', 'follow 1, follow 2, at 2'],
  ['open window, to 1', 'close, return, at 2'],
  ['open window, to 1, to 1', 'close, return, follow 1, at 1'],
  ['open form, to 1', 'ask, return, at 2'],
  ['open form, to 1, to 1', 'ask, return, ask, return, at 2'],
  ['open form, to 1 and to 0', 'ask, return, at 2'],
  ['open form, to 0, agree', 'ask, return, follow 0, at 0'],
  ['open form, to 3, agree', 'ask, return, follow 3, at 3'],
  ['open form, to 1 and link 2', 'ask, follow 2, at 2'],
  ['open form, link 3', 'follow 3, at 3'],
  ['open form, stepBack', 'follow 1, at 1'],
  ['open form, stepBack, to 0', 'follow 1, ask, return, at 1'],
])('from the third screen: %s', (sequence, expected) => {
  // In "to 1 and to 0", the first arrival queues 1 + 1 = 2. The second, already on the detour,
  // asks nothing and queues 0 + 2 = 2, so the browser returns once.
  expect(openBrowser(2)(sequence)).toBe(expected);
});

it.each([
  ['to 0', 'leave 0, at 0'],
  ['open window, to 0, to 0', 'close, return, leave 0, at 0'],
  ['open form, to 0, agree', 'ask, return, leave 0, at 0'],
  ['link 2, to 1', 'follow 2, follow 1, at 1'],
])('from the spare entry of the first screen: %s', (sequence, expected) => {
  expect(openBrowser(1, 1)(sequence)).toBe(expected);
});
