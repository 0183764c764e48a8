import { plainName } from '#core/texts/nameInBundle';
import { VRB } from '#core/texts/resourceBundle';
import { element } from '#kit/document/element';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { titleBlock } from '../../widgets/title/titleBlock';
import type { WebView } from './webView';

type NamedView = Pick<WebView, 'WIDGET_ID' | 'md'>;

/** Makes the element of a view, by which scripts find it. */
export const createViewElement = ({ WIDGET_ID, md }: NamedView): HTMLElement =>
  element('span', {
    class: `web-view wux-app-${WIDGET_ID}_${md.getViewId()}`,
    ITEM_ID: `WGT_${WIDGET_ID}`,
  });

/** Returns markup: the text of the widget's own bundle, else that of the framework's. */
export const viewText = ({ rb }: Pick<WebView, 'rb'>, key: string): string =>
  rb?.[key] || VRB.getFWBundleValue(key);

/** Returns the title as a plain text. The metadata names a text of the bundle, or the title itself. */
export function viewTitle({ rb, md, WGT_TITLE }: WebView): string {
  const key = WGT_TITLE || md.getViewTitle() || '';
  return plainName(rb?.[key], key);
}

/** Kinds of views differ in when they leave out their title. */
interface TitleRule {
  /** Leaves the title out where the widget has no header. */
  byHeader?: boolean;
  /** Leaves the title out in a container, whose tab or card has it already. */
  outsideContainers?: boolean;
}

/** Returns the title block, or nothing where the view has none to show. */
export function viewHeading(view: WebView, rule: TitleRule = {}): HTMLElement[] {
  const title = viewTitle(view);
  const isLeftOut =
    (rule.byHeader && view.WGT_HEADER_IND !== 'Y') ||
    (rule.outsideContainers && view.loadingInContainer);
  return title && !isLeftOut ? [titleBlock(view.WIDGET_ID, title)] : [];
}

/** Makes the title of a gallery, which shows it in any case. */
export const galleryTitle = (cssClass: string, title = ''): HTMLElement =>
  element(
    'div',
    { class: `block-title ${cssClass}` },
    ...(title ? [element('h3', {}, title)] : []),
  );

/** Makes the message of a view without records. A widget may have one of its own. */
export function noDataMessage(view: WebView): HTMLElement {
  const message = element('div', { class: 'web-view__message' });
  const own = view.rb?.[`NO_DATA_MSG_${view.WIDGET_ID}`];
  message.innerHTML = cleanMarkup(own || viewText(view, 'NO_DATA_MSG'));
  return message;
}
