/*
 * Keeps one row on screen for each file of an upload panel. show brings the rows in line with the
 * files it is given: it drops the rows whose file is gone, then lets rowOf find or create the
 * others and redraws each. These steps share the map from file to row, and fileAt searches it
 * backwards to get from an element to its file.
 */
import { frameworkText } from '#core/texts/frameworkText';
import type { FileUpload } from '#forms/uploads/fileProcessor';
import { element } from '../../document/element';
import type { PageIds } from '../../document/elements/pageIds';
import { fieldBinding } from '../binding';
import { createTextButton } from '../textButton/textButton';
import { FileRow, type RowSettings } from './fileRow';

interface RowsSettings extends RowSettings {
  pageIds: PageIds;
  isLocked(): boolean;
}

/** Lists the files of an upload panel, with a button that removes all of them. */
export class FileRows {
  readonly element: HTMLElement;
  readonly list: HTMLElement;
  readonly clearButton: HTMLElement;
  private readonly emptyView = element(
    'div',
    { class: 'uploadqueue' },
    frameworkText('LBL_NO_FILES', 'No files yet'),
  );
  /**
   * Keyed by the object itself, so a copy of a file with equal fields would get a row of its own.
   */
  private readonly rows = new Map<FileUpload, FileRow>();

  constructor(private readonly settings: RowsSettings) {
    const { pageIds, groupId } = settings;
    const clearText = frameworkText('LBL_REMOVE_ALL_FILES', 'Remove all files');
    this.list = element('ul', { id: `uploadstatusbarwrapper${groupId}`, class: 'vq-upload__list' });
    this.clearButton = createTextButton(pageIds, `uploader_removeall${groupId}`, clearText);
    const parts = [this.list, this.emptyView, this.clearButton];
    this.element = element('div', { id: `uploadercontent${groupId}` }, ...parts);
  }

  /** Draws the files that have no row yet, and takes away the rows of those that have gone. */
  show(items: readonly FileUpload[], sent?: FileUpload): void {
    for (const [item, row] of this.rows) {
      if (items.includes(item)) continue;
      row.element.remove();
      this.rows.delete(item);
    }
    for (const item of items) this.rowOf(item).show(item === sent);
    this.list.hidden = items.length === 0;
    this.emptyView.hidden = items.length > 0;
    this.clearButton.hidden = items.length === 0;
  }

  /**
   * Creates and lists the row if there is none, so it also works for a file that show has not
   * drawn yet.
   */
  rowOf(item: FileUpload): FileRow {
    return this.rows.get(item) ?? this.createRow(item);
  }

  /** Returns the file in whose row this element stands. */
  fileAt(part: Element): FileUpload | undefined {
    return [...this.rows].find(([, { element }]) => element.contains(part))?.[0];
  }

  private createRow(item: FileUpload): FileRow {
    const row = new FileRow(item, this.settings);
    row.cancel.disabled = this.settings.isLocked();
    // An item with a file goes on top unless the binding appends: adding A, then B, lists B, A.
    // Items without one go to the end.
    const goesFirst = item.file && !fieldBinding().appendsFiles();
    this.list[goesFirst ? 'prepend' : 'append'](row.element);
    this.rows.set(item, row);
    return row;
  }
}
