import { outcomeOfRecord } from '#core/server/outcome';
import type { RequestParams } from '#core/server/requestConfig';
import { encode } from '#core/values/encoding';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';

/** An app that users may put into their workspaces. */
export interface StoreApp {
  WIDGET_ID: string;
  WGT_DISPLAY_NM?: string;
  PRODUCT_CATEGORY?: string;
  PRODUCT_CATEGORY_DISPLAY_NM?: string;
  /** Names the bundle with the app's name and description. */
  BUNDLE_KEY?: string;
  /** The number is unique within a store. */
  WGT_INDEX?: number | string;
}

export interface Catalogue {
  WIDGET_META_DATA: Record<string, StoreApp>;
  PRODUCT_CATEGORY_WIDGETS_MAP?: Pick<
    StoreApp,
    'PRODUCT_CATEGORY' | 'PRODUCT_CATEGORY_DISPLAY_NM'
  >[];
}

/** The server answers with this when a workspace is saved or deleted. */
export interface StoreAnswer {
  REPLY_TYPE?: string;
  /** False, as a flag or as a text, means that the server has refused. */
  success?: boolean | string;
  WORKSPACE_ID?: string;
  WORKSPACE?: WorkspaceDefinition;
  ERR_MESS?: string;
  WARNING_LIST?: { WARN_MESSAGE?: string }[];
}

const ofWorkspace = (workspaceId?: string): RequestParams | undefined =>
  workspaceId ? { WORKSPACE_ID: workspaceId } : undefined;

const request = (action: string, more?: RequestParams): RequestParams => ({
  INPUT_PRODUCT: 'VARNEL',
  PRODUCT_NAME: 'VARNEL',
  INPUT_SUB_PRODUCT: 'VARNEL',
  INPUT_FUNCTION_CODE: 'VSBLTY',
  PAGE_CODE_TYPE: 'WSDF_CODE',
  INPUT_ACTION: action,
  ...more,
});

export const storeRequests = {
  save: (workspace?: object) =>
    request('ACTION_APPSTORE_SAVE', {
      JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
      ...(workspace && { JSON_DATA: encode(workspace) }),
    }),
  delete: (workspaceId?: string) => request('ACTION_APPSTORE_DELETE', ofWorkspace(workspaceId)),
  /** A workspace that is to be changed comes with the catalogue. */
  catalogue: (workspaceId?: string) =>
    request('ACTION_APPSTORE_INIT_ACTION', ofWorkspace(workspaceId)),
};

interface Refusal {
  dialogType: 'ERROR' | 'WARNING';
  titleKey: string;
  message: string;
}

/**
 * Returns why the server has refused, if it has. Only the first of several warnings is reported.
 */
export function storeRefusal(answer: StoreAnswer): Refusal | undefined {
  const { ERR_MESS = '', WARNING_LIST } = answer;
  if (outcomeOfRecord(answer) !== 'refused') return undefined;
  if (!WARNING_LIST) return { dialogType: 'ERROR', titleKey: 'LBL_ERROR', message: ERR_MESS };
  const [warning] = WARNING_LIST;
  return { dialogType: 'WARNING', titleKey: 'WARNING', message: warning?.WARN_MESSAGE ?? '' };
}

const designerApps = ['DYV_CONTENT_WGT', 'DYV_FORM_WGT'];

/** The designer is made of apps too, which are of no use in another workspace. */
export function withoutDesigner(catalogue: Catalogue): Catalogue {
  const apps = Object.entries(catalogue.WIDGET_META_DATA ?? {});
  return {
    ...catalogue,
    WIDGET_META_DATA: Object.fromEntries(apps.filter(([id]) => !designerApps.includes(id))),
  };
}

export const isInCategory = (productCategory: string | undefined, category: string): boolean =>
  category === 'ALL' || productCategory === category;

/** There is no room for more below the search field. */
const shownResults = 5;

export const searchApps = (
  { WIDGET_META_DATA }: Catalogue,
  category: string,
  text: string,
): StoreApp[] =>
  Object.values(WIDGET_META_DATA)
    .filter(
      ({ PRODUCT_CATEGORY, WGT_DISPLAY_NM }) =>
        isInCategory(PRODUCT_CATEGORY, category) &&
        WGT_DISPLAY_NM?.toLowerCase().includes(text.toLowerCase()),
    )
    .slice(0, shownResults);

const mostApps = 9;

export const isChoiceAllowed = (count: number): boolean => count > 0 && count <= mostApps;
