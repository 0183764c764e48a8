import { Lifetime } from '#core/components/lifetime';
import { dragLists } from '#kit/document/gestures/dragLists';
import { breakOffByEscape } from '#kit/document/gestures/followPointer';
import { registerType } from '../base/component';
import { byId } from '../base/componentTable';
import { Container, type ContainerSettings } from '../base/container';
import type { Portal } from './portal';
import type { SplitSettings } from './splitRules';

/** Ends a drag as if the pointer had been lost. The second event is for browsers without pointer events. */
function breakOff(): void {
  for (const type of ['pointercancel', 'touchcancel']) document.dispatchEvent(new Event(type));
}

/** A column of a portal. The user moves its panels that are `draggable` by their title bars. */
export class PortalColumn extends Container implements SplitSettings {
  override owner?: Portal;
  resizeWidth?: number;
  private drag?: Lifetime;

  protected override derive(settings: ContainerSettings): object {
    return { ...super.derive(settings), childType: 'portlet' };
  }

  /** True if one of the panels shows an app. */
  get containsAppWidget(): boolean {
    return this.items.some((panel) => (panel as SplitSettings).containsAppWidget);
  }

  override initEvents(): void {
    super.initEvents();
    this.element.classList.add('vq-portal-column');
    dragLists([this.element], {
      group: this.owner?.id ?? this.id,
      items: '>.vq-movable',
      handle: '.vq-movable > .vq-panel-header',
      fixed: 'a, button, input, select',
      animation: 150,
      onStart: () => {
        this.drag = new Lifetime();
        breakOffByEscape(this.drag, breakOff);
      },
      onEnd: (element, isMoved, _, last) => {
        this.drag?.end();
        this.drag = undefined;
        const panel = byId(element.id);
        if (!isMoved || !panel) return;
        if (last?.type.endsWith('cancel')) this.owner?.doLayout();
        else this.owner?.takeDrop(panel);
      },
    });
  }

  override doLayout(): void {
    super.doLayout();
    for (const child of this.items) {
      const isMovable = 'draggable' in child && child.draggable === true;
      child.element?.classList.toggle('vq-movable', isMovable);
    }
  }

  override beforeDestroy(): void {
    super.beforeDestroy();
    if (this.drag) breakOff();
  }
}

registerType('portalcolumn', PortalColumn);
