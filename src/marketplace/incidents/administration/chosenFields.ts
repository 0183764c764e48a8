import type { RequestParams } from '#core/server/requestConfig';
import { elementWithId } from '#kit/document/markup/controls';
import { userDetails } from '../../common/session/userDetails';
import { fieldsFor, type ListChoice } from './listFields';

const selectWithId = (id: string) => elementWithId(id) as HTMLSelectElement | null;

export const versionSelect = () => selectWithId('admin_select_earlier_ver');
const officerSelect = () => selectWithId('DceoIdFilter');

const shownChoice = (): ListChoice => ({
  version: versionSelect()?.value,
  officerId: officerSelect()?.value,
});

/** What was chosen when the user left for an incident. When they come back, a list may load before the selects. */
let kept: ListChoice = {};

export function keepChoice(): void {
  kept = shownChoice();
}

export function restoreChoice(): void {
  const { version, officerId } = kept;
  kept = {};
  const [versions, officers] = [versionSelect(), officerSelect()];
  if (versions && version) versions.value = version;
  if (officers && officerId) officers.value = officerId;
}

/** Returns the fields for the choices above a list. These may be missing on the page. */
export const chosenFields = (widgetId?: string): RequestParams =>
  fieldsFor(versionSelect() ? shownChoice() : kept, userDetails.getUserId(), widgetId);
