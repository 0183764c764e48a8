import { joinAddress } from '#core/paths/join';
import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import { workspaceOnScreen } from './workspaceOnScreen';

declare global {
  interface VqRoot {
    /** Each binding has its own way to open a window. */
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

/** This bypasses `ajax`, which takes a whole page for a sign that the session is over. */
const isThere = (address: string): Promise<boolean> =>
  fetch(address, { headers: { Accept: 'text/html' } }).then(
    ({ ok }) => ok,
    () => false,
  );

/**
 * Opens a help page in the user's language, or the one that stands for all missing pages. By the time it answers, the
 * user may have gone to another workspace, and wants neither.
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
