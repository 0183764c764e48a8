import { joinAddress } from '#core/paths/join';
import { decode, encode, urlEncode } from '#core/values/encoding';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import { drawnInForm, isTabPanel, type WalkedForm } from '../checks/formWalk';
import type { ItemDefinition } from '../contract/definition';
import type { FormManager } from '../manager/formManager';

/** The upload panel whose files are sent. */
export interface UploadSource {
  itemId?: string;
  formId: string;
  manager: WalkedForm &
    Pick<FormManager, 'getModelData'> &
    Partial<Pick<FormManager, 'uploadIsChange'>>;
  /** Only some bindings send the form's data together with a file. */
  lacksFormData?: true;
  /** The address that a script has chosen for its files. */
  url?: string;
  /** The name of the request's field with a file, if a script has chosen one. */
  fieldName?: string;
}

/** A file in an encrypted request. */
export interface EncodedFile {
  FILE_NAME: string;
  FILE_SIZE: number;
  /** The file as a data URL. */
  FILE_CONTENT: string;
}

const passwordsIn = (items: ItemDefinition[]): (string | undefined)[] =>
  items.flatMap(({ itemId, itemType, children }) =>
    itemType === 'PASSWORD' ? [itemId] : passwordsIn(children ?? []),
  );

/** Leaves out passwords at any depth, because a plain upload has this text in its address. */
function dataWithoutPasswords(form: UploadSource['manager']): string {
  // If code has added a tab, only its panel knows it.
  const tabs = [...drawnInForm(form)].flatMap(({ field }) =>
    isTabPanel(field) ? field.childItems : [],
  );
  const passwords = passwordsIn([...(form.formData?.children ?? []), ...tabs]);
  return JSON.stringify(form.getModelData(), (name, value) =>
    passwords.includes(name) ? undefined : value,
  );
}

export const uploadFields = ({ itemId, formId, manager, lacksFormData }: UploadSource) => ({
  'Item-Id': itemId,
  'Form-Id': formId,
  ...(!lacksFormData && { 'Form-MetaData': dataWithoutPasswords(manager) }),
  INPUT_ACTION: 'FILE_ATTACH_ACTION',
  INPUT_FUNCTION_CODE: 'VSBLTY',
  INPUT_SUB_PRODUCT: 'VARNEL',
  PAGE_CODE_TYPE: manager.getModelData().INCIDENT_PAGE_CODE || 'FILE_UPLOAD',
  PRODUCT_NAME: 'VARNEL',
});

/**
 * Begins with the server's base address, because a relative address would refer to the phone's
 * package.
 */
export const uploadEndpoint = () => joinAddress(workspaceMetadata.getContextRoot(), 'pfus');

const uploadAddress = (endpoint = uploadEndpoint()) => `${endpoint}?timeout=${Date.now()}`;

/** With more than this, some servers refuse the address. */
const maxDataLength = 4000;

const encodedLength = (text: string): number => encodeURIComponent(text).length;

/**
 * Leaves out the longest values, such as pictures, if the address would be too long with them. The short ones tell the
 * server to what the file belongs.
 */
function dataForAddress(data: string): string {
  if (encodedLength(data) <= maxDataLength) return data;
  let length = 0;
  const fitting = Object.entries(decode(data))
    .map((entry) => ({ entry, length: encodedLength(encode(entry)) }))
    .sort((one, other) => one.length - other.length)
    .filter((one) => {
      length += one.length;
      return length <= maxDataLength;
    });
  return encode(Object.fromEntries(fitting.map(({ entry }) => entry)));
}

/** This address contains the session's token and what the user has typed. Never log it. */
export function plainUploadAddress(source: UploadSource, endpoint?: string): string {
  const token = { [systemPreferences.getCSRFKeyName()]: systemPreferences.getCSRFUniqueId() };
  const fields = uploadFields(source);
  const { 'Form-MetaData': data } = fields;
  const shortData = data && { 'Form-MetaData': dataForAddress(data) };
  return `${uploadAddress(endpoint)}&${urlEncode({ ...token, ...fields, ...shortData })}`;
}

/** Returns the request for the server call, which encrypts it. */
export const sealedUploadRequest = (
  source: UploadSource,
  files: EncodedFile[],
  endpoint?: string,
) => ({
  url: uploadAddress(endpoint),
  params: {
    ...uploadFields(source),
    ISFILEENCODED: 'Y',
    ENCYPTED_FILE_CONTENT: encode({ BASE64FILEDATA: files }),
  },
});
