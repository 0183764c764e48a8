import { ownGlobal } from '#core/values/ownGlobal';
import { followOpenings, offerBackKey } from '#device/lifeCycle/backKey';
import { addEntry, entryOnShow } from '../document/history/historyEntries';
import { holdSteps, mayAddEntry } from '../document/history/historySteps';

/** A page can stay only when a step leads to another entry of its own, so the first screen gets a second one. */
function addSpareEntry(): void {
  if (entryOnShow().number === 0 && mayAddEntry()) addEntry({ ...history.state, isSpare: true });
}

/**
 * Has the browser's back key do what the phone's does: it closes what lies on top, before it leaves the screen or the app.
 * The browser still leaves a page in which the user hasn't pressed anything yet.
 */
export function closeWindowsByBrowser(): void {
  if (ownGlobal('vqContainer')) return;
  const isFirst = true;
  holdSteps(({ stepsBack }) => stepsBack > 0 && offerBackKey(), isFirst);
  followOpenings(addSpareEntry);
}
