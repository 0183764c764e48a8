/*
 * Runs the export of a chart and the request for a form widget's metadata against canned server
 * answers. The export test follows one path from the portlet through the lazily loaded module to
 * the request, and back to the dialog that reports the outcome. The texts set before each test
 * make up the sentences that it expects.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { commands } from 'vitest/browser';
import '#core/dialogs/dialog';
import { VRB } from '#core/texts/resourceBundle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { formUtil } from '../widgets/formWidgets';
import { exportHandler } from './exportHandler';

/**
 * There is no SUB_PRODUCT_CODE, so the request below has to fall back to `VARNEL`, while
 * PRODUCT_CODE gives `VUSER`.
 */
const viewMd = new WidgetMetadata({
  VIEW_MD: { VIEW_ID: 'SALES_VIEW', PRODUCT_CODE: 'VUSER', FLD_BUNDLE_KEY: 'fulfilment' },
});
const renderer = { getExportContent: () => '<svg/>' };
const portlet = { widgetId: 'SALES_APP', viewMd, renderer };

const said = () => document.querySelector('.vq-dialog p')?.textContent;

/**
 * Decodes the form fields of the first request seen at the path.
 */
const sent = async (path: string) => {
  const [request] = await commands.requestsSeen(path);
  return Object.fromEntries(new URLSearchParams(request?.body));
};

beforeEach(() => {
  document.body.innerHTML = '<div id="FOOTER_DIV"></div>';
  VRB.addBundle(VRB.getFWBundleKey(), {
    EMAIL_MESSAGE: 'Export',
    EMAIL_SUCCESS: 'sent',
    EMAIL_FAIL: 'failed:',
    EMAIL_FAIL_MESSAGE: 'No answer',
    ERR_NO_ANSWER: 'May be sent',
  });
  workspaceMetadata.setContextRoot('/fulfilment/');
  workspaceMetadata.setControllerUrl('/fulfilment/controller');
  preferences.setexportServletPath('ExportServlet');
});

// Markup in the server's texts has to appear as typed. A 404 counts as a failure, but after a 500
// or a body of `null` the message leaves open whether the document was sent.
it.each([
  [
    { body: '{"STATUS":"SUCCESS","SUBJECT":"Sales & <i>more</i>"}' },
    'Export Sales & <i>more</i> sent',
  ],
  [
    { body: '{"STATUS":"FAILED","SUBJECT":"Sales","ERROR_MESSAGE":"<b>Full"}' },
    'Export Sales failed: <b>Full',
  ],
  [{ status: 404 }, 'No answer'],
  [{ status: 500 }, 'May be sent'],
  [{ body: 'null' }, 'May be sent'],
])('after %o it says "%s"', async (answer, expected) => {
  // The answer has to be in place before the export starts.
  await commands.answerRequests('/ExportServlet', answer);
  exportHandler.execute({ ...portlet, isEmail: 'Y', SEND_TO: 'a@example.org' }, 'PDF');
  // `execute` returns nothing to await, and the dialog comes only after the module has loaded and
  // the server has answered.
  await vi.waitFor(() => expect(said()).toBe(expected));
  expect(await sent('/ExportServlet')).toMatchObject({
    PAGE_CODE_TYPE: 'VECTOR_EXPORT',
    PRODUCT_NAME: 'VUSER',
    INPUT_SUB_PRODUCT: 'VARNEL',
    EXPORT_FORMAT: 'VECTORPDF',
    WIDGET_ID: 'SALES_APP',
    VIEW_ID: 'SALES_VIEW',
    HTMLDATA: '<svg/>',
    SEND_TO: 'a@example.org',
  });
});

it('a widget in a form has a header unless the server says no', async () => {
  // The first answer leaves the header out and has an empty flag, which must become `Y` and `N`.
  // The second refuses the header and has no name, which must become an empty string.
  const answers = [{ CONTAINER_FLAG: '', WGT_DISPLAY_NM: 'Sales' }, { WIDGET_HEADER_IND: 'N' }];
  await commands.answerRequests(
    '/controller',
    ...answers.map((answer) => ({ body: JSON.stringify(answer) })),
  );
  const ask = () =>
    new Promise((resolve) => formUtil.getMDForFormWidget({ WIDGET_ID: 'SALES_APP' }, resolve));
  const usual = { WIDGET_ID: 'SALES_APP', CONTAINER_FLAG: 'N', CLOSED_IND: 'N' };
  // The order of the two calls matters, as each expects its own answer.
  expect(await ask()).toEqual({ ...usual, WGT_HEADER_IND: 'Y', WGT_DISPLAY_NM: 'Sales' });
  expect(await ask()).toEqual({ ...usual, WGT_HEADER_IND: 'N', WGT_DISPLAY_NM: '' });
  expect(await sent('/controller')).toMatchObject({ INPUT_ACTION: 'GET_WIDGET_MD' });
});
