import type { Feature } from '../../core/feature';
import { exportChart } from './exportChart';
import { chartsFor, chartsWorkspaceFor } from './screens';
import texts from './texts.json';

/** Serves the seller's charts, whose figures are computed from the orders at each request. */
export const charts: Feature = {
  workspaces: (user) => [chartsWorkspaceFor(user)],
  widgets: chartsFor,
  texts,
  routes: { '/fulfilment/ExportServlet?PAGE_CODE_TYPE=VECTOR_EXPORT': exportChart },
};
