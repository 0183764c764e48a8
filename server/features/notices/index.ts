import { templateTile } from '../../builders/screenTemplates';
import type { Feature } from '../../core/feature';
import { detailOf } from '../../core/sessions/roles';
import { acknowledge, listReasons } from './actions';
import { openReasons } from './state';

/** Builds a widget whose records come from the app. Its frame has no tools. */
const noticeWindow = (id: string, template: string) =>
  templateTile(id, template, { view: { FLD_TOOLS_LIST: '' }, records: [] });

/** Serves the show-cause notices, which a seller has to acknowledge at the start. */
export const notices: Feature = {
  widgets: [
    noticeWindow('SCN_ACKNOWLEDGE_APP', 'scnAcknowledge'),
    noticeWindow('SCN_DETAILS_APP', 'scnDetails'),
  ],
  details: (context) => ({
    globals: {
      SCN_ACKNOWLEDGE: openReasons(context, detailOf(context.user, 'primaryOrgId')).length
        ? 'Y'
        : 'N',
    },
  }),
  actions: {
    'SCN_ACKNOWLEDGE / ZAV_FULFILMENT': listReasons,
    'SCN_ACK_UPDATE / ZAV_FULFILMENT': acknowledge,
  },
  texts: {
    fulfilment: {
      LBL_SCN_ACKNOWLEDGE_APP: 'Show-cause notices',
      LBL_SCN_DETAILS_APP: 'Details of the notice',
    },
  },
};
