import { publish } from '#core/registries/publish';
import { framedAddress } from '#kit/document/framedAddress';
import { frameSettings } from '#kit/views/frameSettings';
import { FactoryWidget } from '#kit/widgetFactory/widgetFactory';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import './frameWidget.css';

export interface FrameOptions {
  listMD: { enrichedViewMD?: { md?: ViewMetadata } };
  /** The frame is placed in this element. */
  parent: HTMLElement;
  utilityScope: { widgetID?: string };
}

const usualInterval = 5000;

/** Shows a page of its own, and can go through a list of pages. */
export class FrameWidget extends FactoryWidget<FrameOptions> {
  declare parentElem: HTMLElement;
  declare widgetID: string;
  declare private frame: HTMLIFrameElement;
  declare private timer?: number;

  protected override getDefaults(): Partial<FrameOptions> {
    return { listMD: {}, utilityScope: {} };
  }

  protected override _init(): void {
    this.parentElem = this.options.parent;
    this.widgetID = this.options.utilityScope.widgetID ?? '';
    this.own(() => clearInterval(this.timer));
    this.createIFrameComponent();
  }

  createIFrameComponent(): void {
    const { address } = frameSettings(this.options.listMD.enrichedViewMD?.md ?? {});
    const container = document.createElement('div');
    container.id = 'iFrame_Container';
    container.className = 'iFrame_Container_class';
    this.frame = document.createElement('iframe');
    this.frame.id = `${this.widgetID}_IFRAME`;
    this.show(address);
    container.append(this.frame);
    this.parentElem.append(container);
  }

  /** Shows the pages in turn, each for as many milliseconds. A new call takes the place of the one before. */
  callMulti(addresses: string[], interval = usualInterval): void {
    clearInterval(this.timer);
    if (this.hasEnded || addresses.length === 0) return;
    let position = 0;
    this.timer = window.setInterval(() => {
      this.show(addresses[position]);
      position = (position + 1) % addresses.length;
    }, interval);
  }

  /** A frame without an address would show this page itself. */
  private show(address?: string): void {
    const allowed = framedAddress(address);
    if (allowed) this.frame.src = allowed;
    else this.frame.removeAttribute('src');
  }
}

publish('init.iFrameView', FrameWidget);
