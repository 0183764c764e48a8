/*
 * Declares the widgets whose content a script draws in the browser. Each has the type "EMPTY", and
 * its id links it to the function that fills it. The feature registers every export of this
 * module, so an export has to be a widget or an array of widgets, and helpers stay private.
 */
import { button, widget } from '../../builders/widgets';

/** Builds a widget that the script of its workspace fills. */
const drawnByScript = (id: string, view = {}, parts = {}) =>
  widget(id, 'EMPTY', {
    ...parts,
    view: { VIEW_DISPLAY_NM: `LBL_${id}`, FLD_TOOLS_LIST: '', ...view },
  });

/**
 * A tool with children opens them as a menu.
 */
const tool = (id: string, children: object[] = []) => ({
  MENU_ID: id,
  DISPLAY_NAME: `LBL_${id}`,
  child_nodes: children,
});

/**
 * The ids of the two sorting tools are also the keys by which the browser's script finds the
 * order, so both sides have to use the same words.
 */
export const todo = drawnByScript('DESK_TODO_APP', {
  FLD_TOOLS_LIST: 'help,refresh,collapse,maximize',
  FLD_CUSTOM_TOOLS_LIST: JSON.stringify([
    tool('TODO_SORT', [tool('TODO_BY_DATE'), tool('TODO_BY_AMOUNT')]),
  ]),
  FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [button('TODO_COPY')] },
});

export const figures = drawnByScript('DESK_FIGURES_APP');
export const contacts = drawnByScript('DESK_CONTACTS_APP');
export const deliveries = drawnByScript('DESK_DELIVERIES_APP');
export const payments = drawnByScript('DESK_PAYMENTS_APP');
export const bids = drawnByScript('DESK_BIDS_APP');

export const marketNotices = drawnByScript('MARKET_NOTICES_APP');
export const ownNotices = drawnByScript('OWN_NOTICES_APP');

/**
 * The handbook pairs the chapters with their places by index, so a new order here needs the same
 * change there.
 */
export const chapters = ['SELLING', 'LISTING', 'ACCEPTING', 'GUARANTEES', 'PAYMENT'].map((name) =>
  drawnByScript(`HB_${name}_APP`),
);

/** Only auditors could see this, and the sample has none. */
export const audit = drawnByScript('AUDIT_APP', {}, { isEntitled: false });
