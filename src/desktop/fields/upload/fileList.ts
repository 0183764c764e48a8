import { Component, type ComponentSettings } from '../../toolkit/base/component';
import type { Row } from '../../toolkit/data/row';
import type { FileQueue } from './fileQueue';
import './fileList.css';

/** Draws one file. It follows what becomes of the file, where that can be seen. */
export interface FileLine {
  element: HTMLElement;
  show?(): void;
}

interface FileListSettings extends ComponentSettings {
  store: FileQueue;
  createLine(row: Row): FileLine;
  /** Shows while there are no files. */
  emptyText?: string;
}

/** Makes the element that shows a file's name. A name may run against the direction of the page. */
export function nameElement(tag: 'span' | 'button', row: Row): HTMLElement {
  const name = document.createElement(tag);
  const isolated = document.createElement('bdi');
  isolated.textContent = String(row.get('shortName'));
  name.className = 'vq-file-name';
  name.append(isolated);
  return name;
}

/** Shows the files of a queue, each on a line. */
export class FileList extends Component {
  declare store: FileQueue;
  declare createLine: FileListSettings['createLine'];
  emptyText?: string;
  declare private lines: Map<Row, FileLine>;

  constructor(settings: FileListSettings) {
    super(settings);
  }

  override initComponent(): void {
    super.initComponent();
    this.lines = new Map();
    for (const event of ['add', 'remove', 'clear']) {
      this.listen(this.store, event, () => this.arrange());
    }
    this.listen(this.store, 'update', (_store, row: Row) => this.lines.get(row)?.show?.());
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element = document.createElement('ul');
    this.element.className = 'vq-files';
    this.element.dataset.emptyText = this.emptyText ?? '';
    super.onRender(parent, before);
    this.arrange();
  }

  /** Draws all lines again after a change that concerns each of them. */
  refresh(): void {
    for (const line of this.lines.values()) line.show?.();
  }

  /** Returns the file that a part of the list belongs to. */
  rowOf(part: Element): Row | undefined {
    return this.store.rows.find((row) => this.lines.get(row)?.element.contains(part));
  }

  /** Lines that stay keep their elements, and with these the focus. */
  private arrange(): void {
    if (!this.element) return;
    const { rows } = this.store;
    for (const [row, { element }] of this.lines) {
      if (rows.includes(row)) continue;
      element.remove();
      this.lines.delete(row);
    }
    for (const [position, row] of rows.entries()) {
      const line = this.lines.get(row) ?? this.createLine(row);
      this.lines.set(row, line);
      const there = this.element.children[position] ?? null;
      if (there !== line.element) this.element.insertBefore(line.element, there);
    }
  }
}
