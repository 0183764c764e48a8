import { Observable } from '#core/events/observable';
import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import { ownGlobal } from '#core/values/ownGlobal';

interface LayerConfiguration {
  /** The tag's name. Without it, no element is made. */
  eleType?: string;
  parent?: Observable;
  style?: Record<string, string>;
  /** Markup, or one child. */
  html?: string | Node;
  /** The event that a click raises on `widgetListener`. */
  listeners?: string;
  /** Members that are set on the element at each click, before the event is raised. */
  attachEventParam?: object;
  [attribute: string]: unknown;
}

declare global {
  /** Gets the clicks on elements whose configuration names an event. */
  var widgetListener: Pick<Observable, 'raiseEvent'>;
}

globalThis.widgetListener = ownGlobal('widgetListener') ?? new Observable();

/** Describes one element, so that screens need no calls to the document. */
export class DocumentLayer {
  ele?: HTMLElement;
  parent: Observable | '';
  evt?: string;
  eventExtraParams: object;

  /**
   * Removes `eleType` and `attachEventParam` from the configuration, so each layer needs its own.
   */
  constructor(given: object) {
    const config = given as LayerConfiguration;
    const { eleType, parent, attachEventParam = {} } = config;
    delete config.eleType;
    delete config.attachEventParam;
    this.parent = parent ?? '';
    this.eventExtraParams = attachEventParam;
    if (!eleType) return;
    this.ele = document.createElement(eleType);
    for (const [name, value] of Object.entries(config)) this.apply(name, value);
  }

  addLayer(child: Node): void {
    this.ele?.append(child);
  }

  setLayerStyles(styles: Record<string, string>): void {
    Object.assign(this.getLayer().style, styles);
  }

  setLayer(element: HTMLElement): void {
    this.ele = element;
  }

  getLayer(): HTMLElement {
    return this.ele as HTMLElement;
  }

  /** Makes a click raise this event on the owner, in place of an earlier one. */
  raise(event: string): void {
    if (this.parent) this.raiseOn(this.parent, event);
  }

  private apply(name: string, value: unknown): void {
    const element = this.getLayer();
    if (name === 'style') this.setLayerStyles(value as Record<string, string>);
    else if (name === 'html') {
      if (value instanceof Node) this.addLayer(value);
      else element.innerHTML = String(value);
    } else if (name === 'listeners') {
      if (!isEmpty(value)) this.raiseOn(widgetListener, String(value));
    } else if (name !== 'parent') element.setAttribute(name, String(value));
  }

  private raiseOn(owner: typeof widgetListener, event: string): void {
    this.evt = event;
    const element = this.getLayer();
    element.onclick = () => {
      Object.assign(element, this.eventExtraParams);
      owner.raiseEvent(event, element);
    };
  }
}

vq.lib.layer = DocumentLayer;
