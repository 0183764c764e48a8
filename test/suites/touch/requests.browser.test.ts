/*
 * Checks the requests of the touch views against the shared table. For each entry, the callback
 * finds the view class by its type, shows the view and returns the function that destroys it. In a
 * contested case, several sources offer parameters at once.
 */
import '#modules/jqm_VQ_VIEW_BASE';
import '#modules/MV_jqm_LIST';
import '#modules/MV_jqm_PAGING';
import '#modules/MV_jqm_ADVGROUP';
import '#modules/MV_jqm_CLASSIC_GRID';
import '#modules/MV_jqm_CHART';
import '#modules/MV_jqm_GROUP';
import '#modules/MV_jqm_MAP';
import '#modules/MV_jqm_ORG';
import '#modules/MV_jqm_PROPERTY';
import '#modules/MV_jqm_TEMPLATE';
import '#modules/MV_jqm_TREE';
import { vi } from 'vitest';
import type { Component } from '#core/components/component';
import { showView } from '#touch/views/viewFixture';
import { MultiView } from '#touch/widgets/multiView/multiView';
import { findViewClass } from '#workspace/managers/viewClass';
import { requestTable } from '../requests/requestTable';
import { fieldsFrom, requestSuite } from '../requests/suite';

requestSuite(requestTable.touch, (viewMd, isContested) => {
  const View = findViewClass(viewMd.FLD_VIEW_TYPE) as unknown as new () => Component;
  // The spy has to be in place before the view is shown. It replaces the widget's own dates in
  // both cases.
  const dates = vi.spyOn(MultiView.prototype, 'getDefaultDateParams');
  dates.mockReturnValue(isContested ? fieldsFrom('dates') : undefined);
  const others = {
    extraParamsHandler: () => fieldsFrom('form'),
    extraParams: fieldsFrom('launch'),
  };
  const { view } = showView(View, viewMd, isContested ? others : {});
  return () => view.destroy();
});
