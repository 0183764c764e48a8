import type { RequestParams } from '#core/server/requestConfig';
import { elementWithId } from '#kit/document/markup/controls';
import { userDetails } from '../../common/session/userDetails';
import { fieldsFor } from './listFields';

const selectWithId = (id: string) => elementWithId(id) as HTMLSelectElement | null;

export const versionSelect = () => selectWithId('admin_select_earlier_ver');

/** Returns the fields for the choices above a list. These may be missing on the page. */
export const chosenFields = (widgetId?: string): RequestParams =>
  fieldsFor(
    { version: versionSelect()?.value, officerId: selectWithId('DceoIdFilter')?.value },
    userDetails.getUserId(),
    widgetId,
  );
