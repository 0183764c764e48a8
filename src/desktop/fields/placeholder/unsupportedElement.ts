import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { htmlDecode } from '#core/values/texts';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { formItem } from '../../forms/items/formItem';
import { registerType } from '../../toolkit/base/component';
import { Panel } from '../../toolkit/panel/panel';

/** Tells the designer of a form that the desktop does not draw an item. Its value stays in the model. */
function noticeFor(label = ''): HTMLElement {
  const notice = document.createElement('div');
  const list = document.createElement('ul');
  const entry = document.createElement('li');
  entry.textContent = htmlDecode(label);
  list.append(entry);
  notice.append(
    list,
    frameworkText('MSG_UNSUPPORTED_COMPONENT', 'Component is currently not supported'),
  );
  return notice;
}

/** Stands in for an item that only other bindings draw. Users see nothing of it. */
export class UnsupportedformElement extends formItem(Panel) {
  override settingsOf(item: ItemConfig) {
    const { previewMode, designerMode } = item.manager;
    return {
      ...super.settingsOf(item),
      title: '',
      header: false,
      html: previewMode || designerMode ? noticeFor(item.plainLbl) : undefined,
    };
  }
}

const types = ['wux-ImagePicker', 'vq-toggle', 'vq-multiform', 'varnel-widgetcarousel'];
for (const type of types) registerType(type, UnsupportedformElement);
publish('varnel.formElement.UnsupportedformElement', UnsupportedformElement);
