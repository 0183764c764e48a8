import { leaving } from '#core/leaving/leaving';
import type { SavedView } from '#workspace/widgets/widgetRecords';
import type { MultiViewHeader } from '../../widgets/header/headerTypes';
import { QMM } from '../../widgets/multiView/multiViewModel';
import type { ChangeAnswer } from '../changeSender';

/** Exactly one of the three flags is "SUCCESS", depending on the change. */
export interface StateAnswer extends ChangeAnswer {
  SUBMIT_SUCCESS: 'Y';
  SAVE_VIEW_FLAG?: string;
  UPDATE_VIEW_FLAG?: string;
  REMOVE_VIEW_FLAG?: string;
  DEFAULT_VIEW?: SavedView['DEFAULT_VIEW_IND'];
}

export const isStateAnswer = (answer: ChangeAnswer): answer is StateAnswer =>
  (answer as Partial<StateAnswer>).SUBMIT_SUCCESS === 'Y';

/**
 * Returns the entry for the list of views. It has the owner's ids under two names each, since the readers of the list
 * use both.
 */
const entryOf = ({
  VIEW_ID,
  VIEW_DISPLAY_NM,
  DEFAULT_VIEW: DEFAULT_VIEW_IND,
  OD_USER_NO,
  OD_GCIF,
}: StateAnswer) => ({
  VIEW_ID,
  VIEW_DISPLAY_NM,
  DEFAULT_VIEW_IND,
  OD_USER_NO,
  OD_GCIF,
  USER_NO: OD_USER_NO,
  GCIF: OD_GCIF,
  CUSTOMIZE_IND: 'Y' as const,
});

/** The view that was to be changed, and the header that shows it. */
interface ChangedView {
  header: MultiViewHeader;
  viewId: string;
  /** True if the view was on show. */
  isShown: boolean;
  /** True if the user has chosen another view since. That one stays. */
  isLeft: boolean;
}

/**
 * Updates the list of views after a change, and lets the widget show the right view. Returns the key of the message
 * for the user, or nothing if the answer contains no change.
 */
export function followChange(
  answer: StateAnswer,
  { header, viewId, isShown, isLeft }: ChangedView,
): string | undefined {
  const { VIEW_ID = '', WIDGET_ID = '' } = answer;
  const show = (shownId = '') => {
    // The widget may have ended during the request.
    if (!isLeft && !header.isDestroyed) header.switchPreference(shownId);
  };
  // What was saved is on the screen already, and there may be entries in its rows.
  const showSaved = () => {
    const list = header.getGridCmp()?.element;
    if (!list || !leaving.holdsEntries(list)) show(VIEW_ID);
  };
  if (answer.SAVE_VIEW_FLAG === 'SUCCESS') {
    QMM.handleDeleteViewAction(answer);
    QMM.getViewsList(WIDGET_ID)?.push(entryOf(answer));
    showSaved();
    return 'WIDGET_PREFERENCE_SAVE_SUCCESS_MSG';
  }
  if (answer.UPDATE_VIEW_FLAG === 'SUCCESS') {
    QMM.deleteViewMeta(VIEW_ID);
    QMM.fireEvent('modalchange', answer);
    showSaved();
    return 'WIDGET_PREFERENCE_UPDATE_SUCCESS_MSG';
  }
  if (answer.REMOVE_VIEW_FLAG === 'SUCCESS') {
    // If the widget opened with this view, this also makes it load its metadata again.
    QMM.handleDeleteViewAction({ WIDGET_ID, VIEW_ID: viewId });
    const systemViewId = header.findSystemViewId(header.getSelectedViewMd());
    if (isShown) header.replaceRecords(() => show(systemViewId));
    return 'WIDGET_PREFERENCE_REMOVE_SUCCESS_MSG';
  }
  return undefined;
}
