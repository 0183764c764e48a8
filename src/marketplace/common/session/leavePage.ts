import { needs } from '#core/needs';
import { replaceApp } from '#device/facades/browser/leaveApp';
import { leave } from '#kit/leaving/leave';

/** In a browser the next page replaces the app, so the user is asked before they lose what they have entered. */
export function leavePage(open: () => void): void {
  if (needs.isHybrid) open();
  else leave(open, document.documentElement);
}

export const openInPlace = (address: string): void => leavePage(() => replaceApp(address));
