/*
 * Fills a print window from the model that the app has left under the id in the window's address.
 * The model's mode chooses between a form, a list whose rows are loaded again, and groups of
 * tables. Only the form then prints itself and closes its window. Errors go to the caller, which
 * replaces the content with an error text.
 */
import { queryParameter } from '#core/values/encoding';
import { loadCleaner, withCleanNodes } from '../../document/markup/cleaner';
import { groupTables, listTable } from '../../printing/previewTables';
import { loadRows } from '../../printing/printedRows';
import { noValue, textOrNone } from '../../printing/printedValues';
import type {
  FormPrintModel,
  GroupPrintModel,
  ListPrintModel,
  PrintModel,
} from '../../printing/printModels';
import { leftForPrint } from '../../printing/printModels';
import { printRequest } from '../../printing/printRequest';
import { drawTable } from './drawTable';
import { textBlock } from './textBlock';

const elementById = (page: Window, id: string) => page.document.getElementById(id) as HTMLElement;

const showTitle = (page: Window, id: string, title = '') =>
  elementById(page, id).append(textBlock(title, 'form-title'));

/** This prefix marks a label whose value is markup. The rest of the label is a style class. */
const markupLabel = 'QUORVEL_HTML_LABEL';
const textLabel = 'QUORVEL_LABEL';

/**
 * Cuts off the prefix and one separator: `QUORVEL_LABEL_total` gives `total`. Dropping blanks and
 * other signs keeps the rest a single class name.
 */
const classIn = (label: string, start: string): string =>
  label.slice(start.length + 1).replace(/[^\w-]/g, '');

/**
 * Turns one label and value into an entry. A markup label shows only its cleaned value, a text
 * label puts its value in the key's place and leaves the value empty, and any other label shows
 * both.
 */
function formEntry(label: string, value: unknown): HTMLElement {
  if (label.includes(markupLabel)) {
    const entry = textBlock('', `entry ${classIn(label, markupLabel)}`);
    withCleanNodes(String(value ?? ''), (nodes) => entry.append(nodes));
    return entry;
  }
  const isText = label.includes(textLabel);
  const entry = textBlock('', isText ? `entry ${classIn(label, textLabel)}` : 'entry');
  // `Select` counts as no choice made, so it prints like a missing value.
  const shown = value === 'Select' ? noValue : textOrNone(value);
  entry.append(
    textBlock(isText ? String(value ?? '') : label, 'key'),
    textBlock(isText ? '' : shown, 'value'),
  );
  return entry;
}

/** The window exists only for printing, so it closes afterwards. */
async function printAndClose(page: Window): Promise<void> {
  // Waits until the pictures can be painted. One that fails to decode does not stop the printing.
  await Promise.allSettled([...page.document.images].map((picture) => picture.decode()));
  // The listener has to be there before `print`, which can block until the dialog is closed.
  page.addEventListener('afterprint', () => page.close(), { once: true });
  page.print();
}

async function showForm(page: Window, model: FormPrintModel): Promise<void> {
  // Nothing below waits for the markup entries, so the cleaner is loaded before they are made.
  await loadCleaner();
  showTitle(page, 'page-header', model.getPageHeader());
  for (const section of model.getFieldSets() ?? []) {
    const title = section.getSectionTitle();
    // Flattens the groups of a section into one run of records, in their order. Two groups with
    // one and two records give three.
    const records = (section.getFields() ?? []).flatMap((group) => group.getFields());
    elementById(page, 'print-content').append(
      ...(title ? [textBlock(title, 'group-header')] : []),
      ...records.flatMap((record) =>
        Object.entries(record).map(([label, value]) => formEntry(label, value)),
      ),
    );
  }
  await printAndClose(page);
}

async function showList(page: Window, model: ListPrintModel): Promise<void> {
  // Rows come first, so a failed load leaves no titles above the error text.
  const { records } = await loadRows(printRequest(model.storeParamGrid));
  showTitle(page, 'page-title', model.gridTitle);
  showTitle(page, 'page-header', model.pageHeader);
  elementById(page, 'print-content').append(drawTable(listTable(model, records)));
}

/** Each group is printed on a sheet of its own, with the logo above it. */
function showGroups(page: Window, model: GroupPrintModel): void {
  // The text is not read as markup, so the reference would be printed as it is written.
  const updated = (model.lastUpdatedAsOf ?? '').replaceAll('&nbsp;', ' ');
  const logo = page.document.querySelector('.logo');
  for (const [index, { caption, table }] of groupTables(model).entries()) {
    const group = textBlock('', 'group');
    // The first group relies on the logo that the page already has. Later ones get a copy of that
    // element without its children.
    if (index > 0 && logo) group.append(logo.cloneNode());
    group.append(textBlock(caption, 'group-header'), drawTable(table), textBlock(updated));
    elementById(page, 'print-content').append(group);
  }
}

/** Fills the page with the print model that its address names. */
export async function loadPreview(page: Window): Promise<void> {
  const subject = queryParameter(page.location.search, 'elementIdForConfirmationMsg');
  const model = leftForPrint<PrintModel>(subject);
  if (!model) throw new Error(`The app has left nothing to print for ${subject}.`);
  // A model without `getMode`, or with another mode, is printed as groups.
  const mode = model.getMode?.();
  if (mode === 'form') await showForm(page, model as FormPrintModel);
  else if (mode === 'grid') await showList(page, model as ListPrintModel);
  else showGroups(page, model as GroupPrintModel);
}
