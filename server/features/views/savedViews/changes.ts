/*
 * Saves and removes a user's own views, which arrive in two forms: the state of a grid or chart on
 * the screen, and the settings of the window for preferences. Both forms share the lookup in
 * `ownView`, the check of names and the store of saved views, but answer with different fields. A
 * save builds the new view, checks it and only then calls `keepView`, so a refused change leaves
 * the store as it was. The exported actions are wrapped in `refusable`, which turns a `Refusal`
 * into an answer.
 */
import { type View, viewOf } from '../../../builders/widgets';
import type { Action } from '../../../core/feature';
import type { Context } from '../../../core/marketplace';
import { header } from '../../../core/transport/envelopes';
import type { Fields } from '../../../core/transport/request';
import { RequestFault } from '../../../core/transport/requestFault';
import { refuseOlder } from '../../../core/versions';
import { savedState } from './gridState';
import { preferencesIn } from './preferences';
import {
  definitionOf,
  isOfSystem,
  keepView,
  ownerFields,
  type SavedView,
  savedViewsOf,
  systemViewsOf,
} from './savedViews';

/** A refused change. The reason is the key of a text in the framework's bundle. */
class Refusal extends Error {
  constructor(
    readonly reason: 'ERR_VIEW_NM_NT_UNIQUE' | 'WIDGET_PREFERENCE_REMOVE_ERROR_MSG',
    readonly viewName = '',
  ) {
    super(reason);
  }
}

/** Tells the user why a change was refused. */
const refusable =
  (change: Action): Action =>
  (fields, context) => {
    try {
      return change(fields, context);
    } catch (error) {
      // Other errors, such as a `RequestFault`, are not refusals with a text of their own and pass
      // on to the caller.
      if (!(error instanceof Refusal)) throw error;
      const { reason, viewName } = error;
      // Without a text in the bundle the user sees the key itself. The name is later inserted by a
      // function, because `replace` would expand a `$&` in a plain replacement string.
      const text = context.texts.framework?.[reason] ?? reason;
      return {
        ...header,
        SUBMIT_SUCCESS: 'N',
        ERR_CODE: reason,
        ERR_MESS: text.replace('{0}', () => viewName),
      };
    }
  };

/**
 * Returns the view that a request may change. A system view leads to a `Refusal`, and an unknown
 * id to a `RequestFault`, so only the first becomes an answer here.
 */
function ownView({ WIDGET_ID = '', VIEW_ID = '' }: Fields, context: Context): SavedView {
  const saved = savedViewsOf(context).get(VIEW_ID);
  if (saved) return saved;
  if (isOfSystem(context.widgets.get(WIDGET_ID), VIEW_ID)) {
    throw new Refusal('WIDGET_PREFERENCE_REMOVE_ERROR_MSG');
  }
  // The user may have removed it in another window.
  throw new RequestFault('This view is no longer there.');
}

/** Refuses a name that another view already has, without regard to case. */
function checkName({ widgetId, name }: SavedView, context: Context, ownId?: string): void {
  const widget = context.widgets.get(widgetId);
  const bundle = context.texts[String(widget && viewOf(widget)?.FLD_BUNDLE_KEY)];
  // System views are named by keys, so their texts are compared, as these are what the user sees.
  // A key without a text is compared as it is.
  const ofSystem = systemViewsOf(widget).map(
    ({ VIEW_DISPLAY_NM = '' }: View) => bundle?.[VIEW_DISPLAY_NM] ?? VIEW_DISPLAY_NM,
  );
  // The view being changed is left out, or it could not be saved again under its own name. Views
  // of other widgets may share a name.
  const saved = [...savedViewsOf(context)]
    .filter(([id, view]) => id !== ownId && view.widgetId === widgetId)
    .map(([, view]) => view.name);
  const isTaken = [...ofSystem, ...saved].some((one) => one.toLowerCase() === name.toLowerCase());
  if (isTaken) throw new Refusal('ERR_VIEW_NM_NT_UNIQUE', name);
}

/**
 * Limits the flag to three names, so that a misspelt one doesn't compile.
 */
type Flag = `${'SAVE' | 'UPDATE' | 'REMOVE'}_VIEW_FLAG`;

const stateAnswer = (
  { WIDGET_ID, SYSTEM_VIEW_ID }: Fields,
  context: Context,
  { name, isDefault }: SavedView,
  VIEW_ID: string,
  flag: Flag,
) => ({
  ...header,
  success: true,
  SUBMIT_SUCCESS: 'Y',
  [flag]: 'SUCCESS',
  VIEW_ID,
  WIDGET_ID,
  SYSTEM_VIEW_ID,
  VIEW_DISPLAY_NM: name,
  DEFAULT_VIEW: isDefault ? 'Y' : 'N',
  ...ownerFields(context),
});

/** Saves a list or a chart as it is on the screen. A request without `VIEW_ID` creates a new view. */
export const saveState = refusable((fields, context) => {
  const { WIDGET_ID = '', VIEW_ID, VIEW_DISPLAY_NM } = fields;
  const earlier = VIEW_ID ? ownView(fields, context) : { widgetId: WIDGET_ID, name: '' };
  const { arrangement, customization } = savedState(fields);
  // The earlier view comes first, so `isDefault` survives an update. The arrangement is merged by
  // whole members: new filters replace the earlier list of filters and are not added to it.
  const view = {
    ...earlier,
    name: VIEW_DISPLAY_NM ?? earlier.name,
    // Parts that this state doesn't have, such as the groups of accounts, stay as they were.
    arrangement: { ...('arrangement' in earlier && earlier.arrangement), ...arrangement },
    customization,
  };
  checkName(view, context, VIEW_ID);
  const flag = VIEW_ID ? 'UPDATE_VIEW_FLAG' : 'SAVE_VIEW_FLAG';
  return stateAnswer(fields, context, view, keepView(view, context, VIEW_ID), flag);
});

export const removeState = refusable((fields, context) => {
  const { VIEW_ID = '' } = fields;
  // The view is read before it is deleted, because the answer still needs its name.
  const view = ownView(fields, context);
  savedViewsOf(context).delete(VIEW_ID);
  return stateAnswer(fields, context, view, VIEW_ID, 'REMOVE_VIEW_FLAG');
});

const preferencesAnswer = ({ INPUT_ACTION, WIDGET_ID }: Fields, name: string, VIEW_ID: string) => ({
  ...header,
  SUCCESS: 'Y',
  PREF_ACTION: INPUT_ACTION,
  VIEW_DISPLAY_NM: name,
  VIEW_ID,
  WIDGET_ID,
  RENDER_FLG: 'Y',
});

/** Saves the settings of the window for preferences, which has started with the view that the request names. */
function keepPreferences(fields: Fields, context: Context, ownId?: string) {
  const { WIDGET_ID = '', VIEW_ID = '' } = fields;
  const widget = context.widgets.get(WIDGET_ID);
  // This may be a system view, from which a new view starts. Its columns translate the keys in the
  // settings into ids, and its further filters are carried over.
  const edited = widget && definitionOf(widget, VIEW_ID, context);
  if (!edited) throw new RequestFault(`There is no view ${VIEW_ID}`);
  const view = { widgetId: WIDGET_ID, ...preferencesIn(fields, edited) };
  checkName(view, context, ownId);
  // Only a change of a stored view can be based on an older version. A new view has no `ownId` and
  // skips this comparison.
  const stored = ownId && savedViewsOf(context).get(ownId);
  if (stored) refuseOlder('The view', { version: fields.VERSION, stored, next: view });
  return preferencesAnswer(fields, view.name, keepView(view, context, ownId));
}

export const savePreferences = refusable((fields, context) => {
  // Called only for its errors. `definitionOf` also finds system views, so without this line a
  // save could go on with the id of one.
  ownView(fields, context);
  return keepPreferences(fields, context, fields.VIEW_ID);
});

/**
 * Without an `ownId` the result is a new view, and `VIEW_ID` only names the one that the window
 * started with.
 */
export const saveNewPreferences = refusable((fields, context) => keepPreferences(fields, context));

export const removePreferences = refusable((fields, context) => {
  const { VIEW_ID = '' } = fields;
  const { name } = ownView(fields, context);
  savedViewsOf(context).delete(VIEW_ID);
  return preferencesAnswer(fields, name, VIEW_ID);
});
