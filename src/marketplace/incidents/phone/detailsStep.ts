import { addEntry, keepInEntry } from '#kit/document/history/historyEntries';
import { stepBack } from '#kit/document/history/historySteps';

/** Returns the incident that is open at this step of the browser's history. */
export const incidentOfStep = (): string | undefined => history.state?.openIncident;

/** An open incident is a step of its own at the address of the list, so the back key leads to the list. */
export function enterIncident(openIncident: string): void {
  if (incidentOfStep()) keepInEntry({ openIncident });
  else addEntry({ openIncident });
}

/** The state of the step that the browser is leaving. A later visit to the same step has a state of its own. */
let leftState: unknown;

/**
 * When the list shows again without the back key, the next press of that must not do so once more. The browser goes back a
 * moment later, and a second step would lead away from the list.
 */
export function leaveIncident(): void {
  const { state } = history;
  if (!incidentOfStep() || state === leftState) return;
  leftState = state;
  stepBack();
}
