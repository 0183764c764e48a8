import { publish } from '#core/registries/publish';
import { element } from '#kit/document/element';
import { framedAddress } from '#kit/document/frames/framedAddress';
import { pageFrame } from '#kit/document/frames/pageFrame';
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
  declare private page: HTMLElement;
  private timer?: number;

  protected override _init(): void {
    const { parent, utilityScope } = this.options;
    this.parentElem = parent;
    this.widgetID = utilityScope.widgetID;
    this.own(() => clearInterval(this.timer));
    this.createIFrameComponent();
  }

  createIFrameComponent(): void {
    this.page = this.createPage(framedAddress(frameSettings(this.options.listMD).address));
    const settings = { id: 'iFrame_Container', class: 'iFrame_Container_class' };
    this.parentElem.append(element('div', settings, this.page));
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
  private show(named?: string): void {
    const address = framedAddress(named);
    if (!address) return;
    const next = this.createPage(address);
    this.page.replaceWith(next);
    this.page = next;
  }

  private createPage(address: string): HTMLElement {
    const title = viewTitle(new WidgetMetadata({ VIEW_MD: this.options.listMD }));
    return pageFrame(address, { id: `${this.widgetID}_IFRAME`, title });
  }
}

publish('init.iFrameView', FrameWidget);
