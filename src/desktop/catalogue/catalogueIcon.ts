import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { getText } from '#workspace/utilities/texts';
import { registerType } from '../toolkit/base/component';
import { Icon, type IconClasses } from './icon';

/** Some of the metadata has these words for a missing label. */
const missing = ['null', 'NULL'];

/** A small icon, as in catalogues and docks. A label that is wider than the icon is cut off. */
export class CatalogueIcon extends Icon {
  protected override derive(settings: object): object {
    return { ...super.derive(settings), label: frameworkText('LOADING_MSG') };
  }

  getText(text?: string | null, width = Number.POSITIVE_INFINITY): string {
    return text && !missing.includes(text) ? getText(text, width, this.classes.label) : '';
  }

  protected override get shownLabel(): string {
    return this.getText(this.label, Number(this.width) || undefined);
  }

  protected override get classes(): IconClasses {
    return {
      holder: 'cardcatalog_icon_holder',
      picture: `activews cardcatalog_iconDefault ${this.iconCls ?? ''}`,
      label: 'catalog_icon_text',
    };
  }
}

registerType('vq-catalog-icon', CatalogueIcon);
publish('vq.applnlayout.card.catalog.icon', CatalogueIcon);
