/*
 * Checks the requests of the web views against the shared table, with competing fields from the
 * address in contested cases.
 */
import '#modules/jqui_VQ_VIEW_BASE';
import { showView } from '#web/views/shared/viewFixture';
import { requestTable } from '../requests/requestTable';
import { fieldsFrom, requestSuite } from '../requests/suite';

requestSuite(requestTable.web, (viewMd, isContested) => {
  const { app } = showView(viewMd, isContested ? { uData: fieldsFrom('address') } : {});
  return () => app.destroy();
});
