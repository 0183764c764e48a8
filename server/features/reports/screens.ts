/*
 * Builds the reports screen: a tree of system reports with the saved ones below them, a place for
 * the definition form, and a paged list of runs. The tree and the list take their records from the
 * library that belongs to the request's context. Tree nodes carry the whole definition and the
 * columns, while rows of the list carry the outcome of a run. The form is exported with the other
 * widgets, but has no slot in the workspace.
 */
import { button, column, formWidget, recordMenu, type View, widget } from '../../builders/widgets';
import { layout, slot, type Workspace, workspace } from '../../builders/workspaces';
import type { User } from '../../core/sessions/user';
import { versionOf } from '../../core/versions';
import { maxSortColumns, plainDefinition } from './definition';
import { bundle, definitionForm } from './forms';
import { type Library, libraryOf, type Report, type Run, type SavedReport } from './library';
import { type SystemReport, systemReports } from './systemReports';

/**
 * Tree nodes and run rows both send these codes, under different field names.
 */
const [product, subProduct, functionCode] = ['VUSER', 'REPORTS', 'VSBLTY'];

/**
 * Needs only a source and a definition, so a system report fits as well once it is paired with its
 * plain definition.
 */
const reportData = ({ source, definition }: Report) => ({
  REPORT_NAME: definition.REPORT_NAME,
  REPORT_PROD_CODE: product,
  REPORT_SUB_PROD_CODE: subProduct,
  REPORT_FUNC_CODE: functionCode,
  DEFINITION: definition,
  COLUMNS: source.columns,
  MAX_SORT_COLUMNS: maxSortColumns,
});

/**
 * The order of the spreads matters: the full `DEFINITION` replaces the one from `reportData`, and
 * the fields of the schedule come after `IS_SCHEDULED`. Without a schedule, spreading undefined
 * adds nothing, and `versionOf` gets an empty object.
 */
const savedNode = (report: SavedReport) => ({
  id: report.id,
  data: {
    ...reportData(report),
    DEFINITION: { ...report.definition, ...versionOf(report.definition) },
    REPORT_ID: report.id,
    PARENT_REPORT_ID: report.source.id,
    IS_SCHEDULED: report.schedule ? 'Y' : 'N',
    ...report.schedule,
    ...versionOf(report.schedule ?? {}),
  },
  children: [],
});

/**
 * Saved reports are matched by identity, not by id. One whose source is a copy of the system
 * report would vanish from the tree.
 */
const systemNode = (source: SystemReport, { saved }: Library) => ({
  id: source.id,
  data: {
    ...reportData({ source, definition: plainDefinition(source) }),
    REPORT_ID: source.id,
    PARENT_REPORT_ID: -1,
    IS_SCHEDULED: 'N',
  },
  children: saved.filter((report) => report.source === source).map(savedNode),
});

/**
 * A run has just two outcomes here. One without an error, or with an empty one, counts as
 * finished.
 */
const runRow = ({ id, definition, error }: Run) => ({
  REPORT_NAME: definition.REPORT_NAME,
  REPORT_INSTANCE_ID: id,
  STATUS: error ? 'Failed' : 'Finished',
  ERROR_MSG: error ?? '',
  FORMAT_NAME: definition.REPORT_FORMAT,
  OD_PRODUCT: product,
  OD_SUB_PRODUCT: subProduct,
  OD_FUNC_CODE: functionCode,
});

/**
 * The given fields come last, so they can replace the name or the bundle.
 */
const view = (VIEW_DISPLAY_NM: string, fields: View = {}): View => ({
  VIEW_DISPLAY_NM,
  FLD_BUNDLE_KEY: bundle,
  ...fields,
});

const withMenu = { FLD_TOOLS_LIST: 'REFRESH', FLD_CONTEXT_ACTION_IND: 'Y' };

const tree = widget('WGT_AVAIL_REPORT', 'TREE', {
  sync: 'never',
  view: view('LBL_AVAILABLE_REPORTS', { ...withMenu, FLD_COLUMN_LIST: [column('REPORT_NAME')] }),
  menu: recordMenu(['DELETE_REPORT']),
  // Everything hangs below a single root, which has a name but no `REPORT_ID`.
  records(_, context) {
    const children = systemReports.map((source) => systemNode(source, libraryOf(context)));
    return [{ id: 'ALL', data: { REPORT_NAME: 'All reports' }, children }];
  },
});

/** This widget has no header, since a header has a close button. Without the widget, the tree could open no report. */
const emptyApp = widget('REPORT_DEF_EMPTY_APP', 'EMPTY', {
  sync: 'never',
  base: { WIDGET_HEADER_IND: 'N' },
  view: view('LBL_INFO_RPT_DEF_FORM', { FLD_TOOLS_LIST: '' }),
});

/**
 * The arrow function keeps the index, which `map` also passes, from reaching `button` as a second
 * argument.
 */
const buttons = (...ids: string[]) => ids.map((id) => button(id));

const formApp = formWidget('REPORT_DEF_FORM_APP', definitionForm, {
  FLD_BBAR_BUTTONS: {
    POSITIVE_BUTTONS: buttons(
      'BTN_SAVE_EDIT',
      'BTN_RUN',
      'BTN_SAVE_AND_RUN_EDIT',
      'BTN_SCHEDULE_REPORT',
    ),
    NEGATIVE_BUTTONS: buttons('BTN_RESET', 'BTN_DELETE'),
  },
});

const givesWay = { FLD_PRIORITY: '2' };

/** Of the lists in a narrow window of the desktop, only a paging one shows the menus of its records. */
const list = widget('WGT_GEN_REPORT', 'PAGING', {
  sync: 'never',
  view: view('LBL_GENERATED_REPORTS', {
    ...withMenu,
    TEMPLATE_ID: 'NONE',
    FLD_CONTEXT_COLUMN: 'Y',
    FLD_RECORDS_PER_PAGE: '10',
    FLD_TOTAL_RESULT_IND: 'Y',
    FLD_COLUMN_LIST: [
      column('REPORT_NAME'),
      column('STATUS'),
      column('FORMAT_NAME', 'string', givesWay),
      column('REPORT_INSTANCE_ID', 'string', givesWay),
    ],
  }),
  additionalData: { UNIQUE_COLUMN: 'REPORT_INSTANCE_ID' },
  menu: recordMenu(['RUN_NOW', 'DOWNLOAD']),
  // Keeps the order in which the library holds the runs.
  records: (_, context) => libraryOf(context).runs.map(runRow),
});

export const reportWidgets = [tree, emptyApp, formApp, list];

/** A desktop has room for the form beside the lists. */
const besideLists = { BLOCK_POSITION: 'RIGHT', WIDGET_PXL_HT: '580' };
const twoColumns = { LAYOUT_LAYOUT: 'TWO-COLUMN', LAYOUT_PROPORTION: '50,50' };

/**
 * On a desktop the place for the form goes to the right, in a layout of two equal columns. Other
 * bindings get the same three widgets without these settings, so there the order of the slots is
 * all that is given: tree, form, list.
 */
export function reportWorkspaces({ binding }: User): Workspace[] {
  const isDesktop = binding === 'desktop';
  const slots = [tree, slot(emptyApp, isDesktop ? besideLists : {}), list];
  return [
    workspace('INF_REPORT', [layout('INF_REPORT_LAYOUT', slots, isDesktop ? twoColumns : {})]),
  ];
}
