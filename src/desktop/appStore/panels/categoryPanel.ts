/*
 * Draws a button for each category of the data model and passes clicks on to the panel of
 * available widgets. That panel loads the category at index 0 by itself, so the first button
 * starts pressed without a message being sent.
 */
import { stringnumber } from '#core/numbers/stringNumber';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { nameInBundle } from '#core/texts/nameInBundle';
import { VRB } from '#core/texts/resourceBundle';
import type { StorePanelSettings, WidgetCategory } from '../storeTypes';
import { type ChoiceButton, createChoices } from './choices';
import { StorePanel } from './storePanel';

/**
 * An empty bundle key counts as a missing one and leads to the framework's bundle.
 */
function captionOf({ BUNDLE_KEY, PRODUCT_CATEGORY_DISPLAY_NM: key }: WidgetCategory): string {
  return nameInBundle(BUNDLE_KEY || VRB.getFWBundleKey(), key);
}

/** Some servers send a word in place of a missing text. */
const shownText = (text?: string | null): string =>
  !text || text === 'null' || text === 'NULL' ? '' : text;

/** Offers the categories of widgets. */
export class CategoryPanel extends StorePanel {
  protected override derive(settings: StorePanelSettings): object {
    return {
      ...super.derive(settings),
      title: frameworkText('LBL_CATEGORIES', 'Categories'),
    };
  }

  override initComponent(): void {
    super.initComponent();
    // The position in this list becomes the button's typeIndex, with which the other panel looks
    // up the category again. Sorting or filtering here would load the wrong one.
    const choices = this.dataModel.getProductCategory().map((category, index) => {
      const caption = captionOf(category);
      const type = category.PRODUCT_CATEGORY;
      // The tip keeps the raw caption, so a caption of 'null' gives a button without text but with
      // that tip.
      return { type, text: shownText(caption), tip: caption, pressed: index === 0 };
    });
    const handler = this.categoryHandler.bind(this);
    this.add(createChoices(choices, { group: 'Category', minWidth: 180, handler }));
  }

  /** Shows a category. A second click loads it again. */
  categoryHandler(button: ChoiceButton, event: Event): void {
    this.varnel.communicate('availableWidgetPanel', 'categoryLoader', [button, event]);
  }

  /** Cuts off a text that is wider than so many pixels. */
  getText(text: string | null | undefined, width: number): string {
    const shown = shownText(text);
    const { getNeededWidthNoEl, getStringForWidth } = stringnumber.getInstance();
    if (getNeededWidthNoEl(shown) <= width) return shown;
    // Three characters make way for two dots, so a fitting part 'A very long' becomes 'A very
    // l..'.
    return `${getStringForWidth(shown, width).slice(0, -3)}..`;
  }
}

publish('varnel.appstore.CategoryPanel', CategoryPanel);
