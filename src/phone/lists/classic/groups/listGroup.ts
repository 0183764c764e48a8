import { publish } from '#core/registries/publish';
import { keepGroups } from '#kit/lists/keepGroups';
import { ListRenderer } from '../listRenderer';
import type { ListView } from '../listView';
import { GroupContent } from './groupContent';
import { bindGroups, drawnGroups, openFirstGroups, prepareGroups } from './groupRows';
import { letHeadersGroup } from './headerDrop';

/** Shows the records of an answer in groups that open and close. */
export class ListGroup extends ListRenderer {
  protected override readonly content = new GroupContent(this);
  /** The store announces new records before the list has them, so the drawing has to wait. */
  private isWaiting = false;

  constructor(config: { scope: ListView }) {
    super(config);

    bindGroups(this);
  }

  get groupedCols(): string[] {
    return this.content.groupedCols;
  }

  override applyTemplate(markup: string): void {
    const restore = keepGroups(() => (this.listBodyCont ? drawnGroups(this.listBodyCont) : []));
    super.applyTemplate(markup);
    restore();
  }

  protected override enliven(): void {
    prepareGroups(this.listBodyCont);
    letHeadersGroup(this);
    super.enliven();
    openFirstGroups(this.listBodyCont, this.model.settings.openGroups);
  }

  /** Groups by a new column. It replaces the first one. */
  groupBy(columnId: string): void {
    this.content.groupedCols = [...this.groupedCols.slice(1), columnId];
    this.renderListApp();
  }

  /** At least one column always groups. */
  ungroup(columnId: string): void {
    if (this.groupedCols.length < 2) return;
    this.content.groupedCols = this.groupedCols.filter((id) => id !== columnId);
    this.renderListApp();
  }

  /**
   * The record may belong to any group, so all groups are drawn again as soon as the list has it.
   */
  override addRow(): void {
    if (this.isWaiting) return;
    this.isWaiting = true;
    queueMicrotask(
      this.ptScope.whileAlive(() => {
        this.isWaiting = false;
        this.renderListApp();
      }),
    );
  }
}

publish('vq.lib.listGroup', ListGroup);
