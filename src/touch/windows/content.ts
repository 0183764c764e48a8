import { isString } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import type { WindowContent } from '#workspace/contract/window';

/** Fills a box. A text is markup from outside, and gets cleaned. Elements stay as they are. */
export function fillBox(box: JQuery, content: WindowContent = ''): JQuery {
  return isString(content) ? box.html(cleanMarkup(content)) : box.append($(content as HTMLElement));
}
