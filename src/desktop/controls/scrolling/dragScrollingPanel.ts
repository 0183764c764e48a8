/*
 * Scrolls the body of a panel by as much as the pointer moves during a drag, in the opposite
 * direction. The gesture helper reports start, move and end. Start forgets the old position, each
 * counted move scrolls by the distance from the one before, and end takes the drag class away. Two
 * buttons in the bottom bar scroll the same body.
 */
import { publish } from '#core/registries/publish';
import { followPointer, type Point } from '#kit/document/gestures/followPointer';
import { type ScrollWay, scrollRow } from '../../toolkit/base/scrollButton';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import './dragScrollingPanel.css';

export interface DragScrollingPanelSettings extends PanelSettings {
  /** By default true: the content also follows the pointer outside the panel. */
  dragOutOfBound?: boolean;
  /** The class of the body during a drag. */
  handCursorCssClass?: string;
}

/** A panel whose content the user scrolls by dragging it. */
export class DragScrollingPanel extends Panel {
  declare dragOutOfBound: boolean;
  declare handCursorCssClass: string;
  private last?: Point;

  constructor(settings?: DragScrollingPanelSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    const button = (text: string, way: ScrollWay) => ({
      text,
      cls: 'vq-scroll-step',
      height: 20,
      // Reads the body at the press, not while the settings are still being derived.
      handler: () => scrollRow(this.body, way),
    });
    return {
      ...super.derive(settings),
      dragOutOfBound: true,
      handCursorCssClass: 'vq-grabbing',
      autoScroll: true,
      bbar: [button('<<', 'back'), button('>>', 'on')],
    };
  }

  override initEvents(): void {
    super.initEvents();
    this.body.classList.add('vq-drag-body');
    const end = () => this.setDragCursor(false);
    const start = () => {
      // Without this, a new drag would jump by the distance from where the last one ended.
      this.last = undefined;
      this.setDragCursor(true);
    };
    const move = (point: Point) => this.follow(point);
    const options = { threshold: 3, ignores: 'button, input, select, textarea, a' };
    this.own(followPointer(this.body, null, { start, move, end }, options));
  }

  setDragCursor(isDragging: boolean): void {
    this.body.classList.toggle(this.handCursorCssClass, isDragging);
  }

  private follow(point: Point): void {
    // Leaves before the position is stored, so a pointer that comes back is measured from its last
    // counted point.
    if (!this.dragOutOfBound && !this.holds(point)) return;
    // The first event only stores the position of the pointer.
    const { body, last = point } = this;
    this.last = point;
    body.scrollBy(last.left - point.left, last.top - point.top);
  }

  private holds({ left, top }: Point): boolean {
    const edges = this.body.getBoundingClientRect();
    // The point is relative to the page, but the edges are relative to the viewport.
    const [x, y] = [left - scrollX, top - scrollY];
    return x > edges.left && x < edges.right && y > edges.top && y < edges.bottom;
  }
}

publish('vq.panel.DDScrollingPanel', DragScrollingPanel);
