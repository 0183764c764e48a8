/*
 * Runs the route against a page made of plain variables, so that the order of events can be tested
 * exactly. `openPage` holds the history as a list of addresses with an index, and a queue of
 * reports that `later` fills. Events call the route, move the history or change what the page
 * shows. `take` performs the steps that the route returns, and these may call the route again. The
 * tables compare what the page was told with what was expected, and the first one also checks the
 * final address and that the route has settled.
 */
import { expect, it } from 'vitest';
import { type AddressedPopup, type PageActions, Route, type Steps } from './route';

/** A page without a document. Its browser reports each change of the address later, as real ones do. */
function openPage() {
  const told: string[] = [];
  const entries = [''];
  let current = 0;
  let reports: (() => void)[] = [];
  let screen = '';
  let hasOpenForm = false;
  const hash = () => entries[current] ?? '';
  const later = (report: () => void) => void reports.push(report);

  const route = new Route({
    isOnScreen: (id) => id === screen,
    hasOpenForm: () => hasOpenForm,
  });

  function enter(address: string): void {
    // Entries ahead of the present one are dropped, as in a browser when a new address opens.
    entries.splice(current + 1, entries.length, address);
    current += 1;
  }

  function write(address: string): void {
    enter(address);
    // The address is read when the report runs, not here. After two links in one turn, to LISTS
    // and back to HOME, both reports carry HOME, which the route already follows, so nothing
    // opens.
    later(() => take(route.report(hash(), 0)));
  }

  function goBack(): void {
    const before = entries[current - 1];
    // The route is asked before the index moves, so a user who has to stay keeps the present
    // entry.
    if (before !== undefined && route.mustStay(before)) {
      take(route.stay());
      return;
    }
    current -= 1;
    // Below 0 there is no entry left. Otherwise a step that the route asked for ends in
    // `entryLeft`, a report later, while the user's own step is reported at once.
    if (current < 0) told.push('leave the app');
    else if (route.isClosing) later(() => take(route.entryLeft(hash())));
    else take(route.report(hash(), 1));
  }

  const actions: PageActions = {
    write: (address) => (address === hash() ? take(route.stayed()) : write(address)),
    replace(address) {
      entries[current] = address;
    },
    stepBack: () => later(goBack),
    log() {},
    tellSetUp() {},
    tellChange: () => take(route.follow(hash())),
    tellStepBack() {},
    wait: () => later(() => take(route.openAnew(hash()))),
    // The route has already taken the pop-up off its list, so the `popupClosed` call that a plain
    // window makes from `close` finds nothing and asks for no further step back.
    closePopup(popup) {
      told.push(`close ${popup.id}`);
      popup.close();
    },
    showPopup(id) {
      told.push(`miss ${id}`);
      take(route.missPopup());
    },
    openScreen(isOnShow) {
      if (isOnShow) return;
      screen = route.pairs.WORKSPACE_ID ?? '';
      told.push(`open ${screen}`);
    },
    closeForm: () => void told.push('end the form'),
    askToLogOut: () => void told.push('ask'),
  };

  function take(steps: Steps): void {
    // The loop finishes an action before the generator goes on, so the route's next decision sees
    // what that action changed, such as `screen`.
    for (const [name, ...given] of steps)
      (actions[name] as (...values: unknown[]) => void)(...given);
  }

  function openWindow(popup: AddressedPopup): void {
    // The route must know the pop-up before its address is followed, or it would ask for
    // `showPopup`, which counts as a miss here.
    route.addPopup(popup);
    take(route.open(`#WORKSPACE_ID=${screen}&POPUP_ID=${popup.id}`));
  }

  const close = (id: string) => take(route.popupClosed(id, hash()));

  /** What the user or the app can do, with the name of a workspace, window or address. */
  const events: Record<string, (name: string) => void> = {
    open: (id) => take(route.open(`#WORKSPACE_ID=${id}`)),
    detail: (id) => take(route.open(`#WORKSPACE_ID=${id}&WIDGET_ID=W`, true)),
    // Changes the screen but not the address, so the two can disagree until the app opens the
    // address again.
    card(id) {
      screen = id;
    },
    link: write,
    window: (id) => openWindow({ id, close: () => close(id) }),
    form: (id) => openWindow({ id, close: () => close(id), holdsForm: true }),
    /** A window whose end also ends the one below it. */
    code: (id) => openWindow({ id: 'CODE', close: () => close(id) }),
    container() {
      hasOpenForm = true;
    },
    close,
    back: goBack,
    /** The browser reports only its first change so far. */
    report: () => reports.shift()?.(),
  };

  function settle(): void {
    while (reports.length > 0) {
      const [report] = reports;
      // The queue is read afresh on each round, so reports added by a report also run before the
      // next turn.
      reports = reports.slice(1);
      report?.();
    }
  }

  take(route.follow(''));
  return {
    /** Events that follow a comma come when the browser has reported all that has happened before. */
    run(sequence: string): void {
      for (const turn of sequence.split(', ')) {
        // Events in one turn run before the queue is emptied. In `close A and open LISTS` the
        // second address is held until the step back has ended.
        for (const event of turn.split(' and ')) {
          const [name = '', given = ''] = event.split(' ');
          events[name]?.(given);
        }
        settle();
      }
    },
    state: () => [told.splice(0).join(', '), hash()],
    isSettled: () => route.isSettled(hash()),
  };
}

/**
 * Leaves the history at an empty address, LISTS and HOME, with HOME on show. One step back
 * therefore reaches LISTS, and a second is refused with a question.
 */
const before = 'open LISTS, open HOME';
const home = '#WORKSPACE_ID=HOME';

it.each([
  // Screens
  ['back', 'open LISTS, end the form, ask', '#WORKSPACE_ID=LISTS'],
  ['back, back', 'open LISTS, end the form, ask, ask', '#WORKSPACE_ID=LISTS'],
  [
    'open LISTS, back, back',
    'open LISTS, end the form, open HOME, end the form, ask, open LISTS, end the form, ask',
    '#WORKSPACE_ID=LISTS',
  ],
  ['container, back', '', home],
  ['open HOME', '', home],
  ['card LISTS, open HOME', 'open HOME, end the form', home],
  [
    'card LISTS, open HOME and link #WORKSPACE_ID=LISTS',
    'open LISTS, end the form',
    '#WORKSPACE_ID=LISTS',
  ],
  ['detail HOME', '', `${home}&WIDGET_ID=W`],
  [`link #WORKSPACE_ID=LISTS and link ${home}`, '', home],
  ['link #prices', '', home],
  ['link #prices, back', 'open LISTS, end the form, ask', '#WORKSPACE_ID=LISTS'],

  // Windows
  ['window A, back', 'close A', home],
  ['window A, back, back', 'close A, open LISTS, end the form, ask', '#WORKSPACE_ID=LISTS'],
  ['window A, close A', '', home],
  ['window A and close A', '', home],
  ['window A, window B, back', 'close B', `${home}&POPUP_ID=A`],
  ['form A, form B, back', 'close B, end the form', `${home}&POPUP_ID=A`],
  ['form A, open LISTS', 'close A, open LISTS, end the form', '#WORKSPACE_ID=LISTS'],
  [
    'form A, open LISTS, back',
    'close A, open LISTS, end the form, open HOME, end the form, ask',
    home,
  ],
  ['window A, close A and window B', '', `${home}&POPUP_ID=B`],
  ['window A, close A and window B, back', 'close B', home],
  ['window A, close A and open LISTS', 'open LISTS, end the form', '#WORKSPACE_ID=LISTS'],
  ['window A, close A and window B and close B', '', home],
  [
    'window A, window B, close B and close A and open LISTS',
    'miss A, open LISTS, end the form',
    '#WORKSPACE_ID=LISTS',
  ],
  ['window A, close A and detail HOME', '', `${home}&WIDGET_ID=W`],
  ['card LISTS, window A, back', 'close A', home],
  ['window A, code A, back', 'close CODE, miss A', home],
  [`link ${home}&POPUP_ID=B`, 'miss B', home],
  [
    'window A, close A and report and link #WORKSPACE_ID=LISTS',
    'open LISTS, end the form',
    '#WORKSPACE_ID=LISTS',
  ],
])('%s', (sequence, expected, address) => {
  const page = openPage();
  page.run(before);
  // Reading the state also empties the record, so the opening of LISTS and HOME doesn't count in
  // the expected text.
  page.state();
  page.run(sequence);
  expect(page.state()).toEqual([expected, address]);
  expect(page.isSettled()).toBe(true);
});

// The address is still empty here, so no workspace holds the user back. In the second case the
// first step back closes A, and the next moves the index from 0 to -1.
it.each([
  ['back', 'leave the app'],
  ['window A, back, back', 'close A, leave the app'],
])('on the first screen, which a card has opened: %s', (sequence, expected) => {
  const page = openPage();
  page.run(`card HOME, ${sequence}`);
  expect(page.state()[0]).toBe(expected);
});
