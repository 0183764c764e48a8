import { isString } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import type { WindowContent } from '#workspace/contract/window';

/** Fills a box with a text, which is markup from outside, or with elements as they are. */
export function fillBox(box: JQuery, content: WindowContent = ''): JQuery {
  return isString(content) ? box.html(cleanMarkup(content)) : box.append($(content as HTMLElement));
}
