import type { Fields } from './core/transport/request';
import type { SampleServer } from './sampleServer';

/** Returns the field with which a request proves that it comes from a page of this session. */
export const proofFor = (server: SampleServer, cookie: string) => ({
  _asywnmb: server.marketplace.sessions.find({ headers: { cookie } })?.csrfToken ?? '',
});

/** Signs a user on, and returns a client that sends requests without a page. */
export function openClient(server: SampleServer, userName?: string) {
  const headers = { Cookie: server.signOn(userName) };
  const proof = proofFor(server, headers.Cookie);
  const get = (path: string) => fetch(server.url + path, { headers, redirect: 'manual' });
  const post = (path: string, fields: Fields | FormData = {}, signal?: AbortSignal) => {
    const isForm = fields instanceof FormData;
    if (isForm) fields.set('_asywnmb', proof._asywnmb);
    const body = isForm ? fields : new URLSearchParams({ ...fields, ...proof });
    const init = { method: 'POST', headers, body, signal, redirect: 'manual' } as const;
    return fetch(server.url + path, init);
  };
  return {
    get,
    post,
    /** Sends an action to the server and decodes the answer. */
    send: async (action: string, fields: Fields = {}) => {
      const [INPUT_ACTION = '', PAGE_CODE_TYPE = ''] = action.split(' / ');
      const request = { INPUT_ACTION, PAGE_CODE_TYPE, ...fields };
      return (await post('/fulfilment/WidgetControllerServlet', request)).json();
    },
  };
}

export const firstListRequest = {
  INPUT_FUNCTION_CODE: 'VSBLTY',
  __LISTVIEW_REQUEST: 'Y',
  forceCallbacks: 'true',
  INPUT_PRODUCT: 'VUSER',
  INPUT_SUB_PRODUCT: 'VUSER',
  PRODUCT_NAME: 'VUSER',
  WORKSPACE_ID: 'ORDERS_WS',
  WIDGET_ID: 'ORDERS_APP',
  VIEW_ID: 'ORDERS_VIEW2',
  start: '0',
  limit: '10',
  currentPage: '1',
  sort: 'ALL',
  dir: '',
  IS_FILTER_FORM: 'true',
  COLUMN_COUNT: '1',
  FILTER1_FIELD: 'offering_type',
  FILTER1_CONSTRAINT: 'contains',
  FILTER1_VALUE_TXT: 'goods',
};
