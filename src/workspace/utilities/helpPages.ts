import { joinAddress } from '#core/paths/join';
import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import { workspaceOnScreen } from './workspaceOnScreen';

declare global {
  interface VqRoot {
    /** Each binding opens windows in its own way. */
    openNewWindow?: (address: string, windowName: string, features?: string) => void;
  }
}

const underConstruction = 'UnderConstruction.html';

const windowFeatures = (): string =>
  [
    'toolbar=no,location=no,directories=no,status=no',
    'menubar=no,scrollbars=yes,resizable=yes,border=thin,top=150,left=130',
    `width=${screen.availWidth - 230},height=${screen.availHeight - 240}`,
  ].join(',');

/** This bypasses `ajax`, which would take a whole page for the end of the session. */
const isThere = (address: string): Promise<boolean> =>
  fetch(address, { headers: { Accept: 'text/html' } }).then(
    ({ ok }) => ok,
    () => false,
  );

/**
 * Opens a help page in the user's language, or the page for missing ones. If the user has gone to
 * another workspace by the time of the answer, nothing opens.
 */
export async function helpHandler(fileName?: string, missingPage?: string | null): Promise<void> {
  const { getContextRoot } = workspaceMetadata;
  const workspaceId = workspaceOnScreen();
  const folder = joinAddress(getContextRoot(), 'help_files', preferences.getPrimaryLang());
  const isFound = fileName && (await isThere(`${folder}/${fileName}`));
  if (workspaceOnScreen() !== workspaceId) return;
  const page = isFound ? fileName : missingPage || underConstruction;
  vq.openNewWindow?.(`${folder}/${page}`, 'helpwin', windowFeatures());
}
