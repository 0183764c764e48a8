import { publish } from '#core/registries/publish';
import { element } from '#kit/document/element';
import { framedAddress } from '#kit/document/frames/framedAddress';
import { frameSettings } from '#kit/views/frameSettings';
import { FactoryWidget } from '#kit/widgetFactory/widgetFactory';
import { viewTitle } from '#kit/widgets/frame/frameFields';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { ListViewOptions } from '../../lists/listViews';
import './frameWidget.css';

const usualInterval = 5000;

/** Shows a web page, or several in turn. */
export class FrameWidget extends FactoryWidget<ListViewOptions> {
  declare parentElem: HTMLElement;
  declare widgetID: string;
  declare private frame: HTMLIFrameElement;
  declare private timer?: number;

  protected override _init(): void {
    const { parent, utilityScope } = this.options;
    this.parentElem = parent;
    this.widgetID = utilityScope.widgetID;
    this.own(() => clearInterval(this.timer));
    this.createIFrameComponent();
  }

  createIFrameComponent(): void {
    const { listMD } = this.options;
    this.frame = element('iframe', {
      id: `${this.widgetID}_IFRAME`,
      title: viewTitle(new WidgetMetadata({ VIEW_MD: listMD })),
      src: framedAddress(frameSettings(listMD).address) || undefined,
    });
    const settings = { id: 'iFrame_Container', class: 'iFrame_Container_class' };
    this.parentElem.append(element('div', settings, this.frame));
  }

  /** Shows the pages in turn, each for this many milliseconds. A new call ends the earlier one. */
  callMulti(addresses: string[], interval?: number | null): void {
    clearInterval(this.timer);
    if (this.hasEnded || addresses.length === 0) return;
    let position = 0;
    this.timer = window.setInterval(() => {
      this.show(addresses[position]);
      position = (position + 1) % addresses.length;
    }, interval || usualInterval);
  }

  /** Each page gets a new frame, since a frame that changes its page would add a step to the back key. */
  private show(page?: string): void {
    const address = framedAddress(page);
    if (!address) return;
    const next = this.frame.cloneNode() as HTMLIFrameElement;
    next.src = address;
    this.frame.replaceWith(next);
    this.frame = next;
  }
}

publish('init.iFrameView', FrameWidget);
