import type { Row } from '../../toolkit/data/row';
import { Field } from '../../toolkit/fields/field';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import { type FileLine, FileList, nameElement } from './fileList';
import { FileQueue } from './fileQueue';

/** A list of files. Its value is what the server needs to know of each. */
export class FilesField extends Field {
  /** Business code reads the files here. */
  declare store: FileQueue;
  declare list: FileList;
  declare private frame: Panel;

  override initComponent(): void {
    super.initComponent();
    this.store = new FileQueue();
    this.own(() => this.store.destroy());
    this.store.follow(this.value);
    this.list = new FileList({ store: this.store, createLine: (row) => this.createLine(row) });
    this.frame = new Panel({ ...this.frameSettings(), header: false, items: this.list });
  }

  // These steps are a class's own.

  createLine(row: Row): FileLine {
    const element = document.createElement('li');
    element.append(nameElement('span', row));
    return { element };
  }

  frameSettings(): PanelSettings {
    return {};
  }

  /** A screen reader announces the list and its buttons as a group. */
  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element ??= document.createElement('div');
    this.frame.element = document.createElement('div');
    this.input = this.frame.element;
    this.input.role = 'group';
    super.onRender(parent, before);
    this.frame.render(this.element);
  }

  override doLayout(): void {
    this.frame.doLayout();
  }

  override getValue(): unknown {
    return this.store.entries;
  }

  override getText(): string {
    return this.store.rows.map((row) => row.get('shortName')).join(', ');
  }

  override setValue(value: unknown): this {
    this.store.follow(value);
    return super.setValue(value);
  }

  protected override destroyChildren(): void {
    this.frame.destroy();
  }
}
