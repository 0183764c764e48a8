import { showErrorDialog } from '#core/dialogs/dialog';
import { showErrorOnce } from '#core/dialogs/errorWindow';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { isObject } from '#core/values/kinds';
import { loadRecord, type Origin, type RecordSource } from '#metadata/cache/recordLoader';
import type { ContainerMetadata } from '../contract/container';

/** The container's fields, under the container id. */
type ContainerRecord = Record<string, Partial<ContainerMetadata> | undefined>;

/** The records of all containers that have been opened, for the life of the page. */
export const formContainerMetadataObj: Record<string, ContainerRecord | undefined> =
  Object.create(null);

const sourceOf = (containerId: string): RecordSource<ContainerRecord> => ({
  type: 'FORM_CONTAINER',
  id: containerId,
  isShared: true,
  request: {
    params: {
      INPUT_ACTION: 'GET_FORM_CONTAINER_METADATA',
      INPUT_FUNCTION_CODE: 'VSBLTY',
      INPUT_SUB_PRODUCT: 'VARNEL',
      PAGE_CODE_TYPE: 'FCDF_ACTION',
      PRODUCT_NAME: 'VARNEL',
      FORM_CONTAINER_ID: containerId,
    },
    // A failure has its own dialog here, so the general one is suppressed.
    failureMessage: false,
    mustHave: 'response',
  },
  take: ({ response }) =>
    isObject(response?.value) ? response.value.HEADER_FORM_CONTAINER_METADATA : undefined,
  isUsable: (record: unknown) => isObject(record) && isObject(record[containerId]),
  errors: {
    read: 'Error while fetching Form cached data',
    store: 'Error while storing Form Container data cache',
  },
});

/**
 * If the metadata is in memory, this calls back at once. When `fail` runs, the user has been told.
 */
export function loadContainerMetadata(
  containerId: string,
  use: (metadata: ContainerMetadata, origin: Origin) => void,
  fail: () => void,
): void {
  const keep = (record: ContainerRecord, origin: Origin) => {
    formContainerMetadataObj[containerId] = record;
    const fields = record[containerId];
    use({ ...fields, CONTAINER_ID: fields?.CONTAINER_ID || containerId }, origin);
  };
  const held = formContainerMetadataObj[containerId];
  if (held) keep(held, 'memory');
  else {
    loadRecord(sourceOf(containerId), keep, (answer) => {
      // After the end of the session, there is none, and the user has been told.
      if (answer === undefined) return fail();
      const message = VRB.getFWBundleValue('ERR_SORRY_MSG_FOR_FAIL');
      const title = frameworkText('ERR_ERROR_CODE');
      // The request for the form may have failed as well, and told the user.
      showErrorOnce(message, () => showErrorDialog(title, message));
      fail();
    });
  }
}
