import { needs } from '#core/needs';
import { joinAddress } from '#core/paths/join';
import { urlEncode } from '#core/values/encoding';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';

/** The time makes each address unique, so no cache answers. */
const pictureFields = (operation: 'GET' | 'STORE') => ({
  imgHandle: `${operation}_USER_IMAGE`,
  INPUT_ACTION: 'PICTURE_PROCESS_ACTION',
  INPUT_FUNCTION_CODE: 'VSBLTY',
  INPUT_SUB_PRODUCT: 'VARNEL',
  PAGE_CODE_TYPE: 'PICTURE_PROCESS',
  PRODUCT_NAME: 'VARNEL',
  timeout: String(new Date()),
});

const servletAt = (base: string | null) =>
  `${joinAddress(base, preferences.getpictureUploadServletPath())}?`;

/** Returns the address with all fields of the request. */
export const pictureAddress = (operation: 'GET' | 'STORE'): string =>
  servletAt(workspaceMetadata.getContextRoot()) + urlEncode(pictureFields(operation));

/** Phones and tablets get the picture as data; a browser loads it from its address. */
export const isPictureSentAsData = (): boolean =>
  needs.isHybrid || ['T', 'M'].includes(systemPreferences.getDevice() ?? '');

/**
 * Returns the request for the picture as data. The app knows its server before the metadata names
 * it.
 */
export const pictureRequest = () => ({
  url: servletAt(needs.isHybrid ? needs.domainUrl : workspaceMetadata.getContextRoot()),
  params: pictureFields('GET'),
});
