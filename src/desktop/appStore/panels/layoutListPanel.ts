/*
 * Draws a button for each layout that the server offers and turns a click into a call on the panel
 * of selected widgets. The layout's id serves as type, icon and text of its button, and its column
 * count decides which method is called.
 */
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { columnsOfDesign } from '#kit/designer/savedWorkspace';
import type { StorePanelSettings } from '../storeTypes';
import { type ChoiceButton, createChoices } from './choices';
import { StorePanel } from './storePanel';

/** Offers one, two or three columns. */
export class LayoutListPanel extends StorePanel {
  protected override derive(settings: StorePanelSettings): object {
    return { ...super.derive(settings), title: frameworkText('LBL_LAYOUTS', 'Layouts') };
  }

  override initComponent(): void {
    super.initComponent();
    const choices = this.dataModel.getLayoutCategory().map(({ LAYOUT_ID: type }, index) => ({
      type,
      text: type,
      pressed: this.isPressed(index, type),
    }));
    const handler = this.layoutHandler.bind(this);
    this.add(createChoices(choices, { group: 'Layout', minWidth: 174, handler }));
  }

  /** A new workspace begins with the first layout, and a stored one with its own. */
  isPressed(index: number, layoutId: string): boolean {
    const { dataModel } = this;
    if (!dataModel.isUpdate()) return index === 0;
    // The stored category is already in upper case, so 'two-column' in the workspace matches an
    // offered 'Two-Column'. If no id matches, no button starts pressed.
    return dataModel.getSelectedWorkspaceLayoutCategory() === layoutId.toUpperCase();
  }

  layoutHandler({ type }: ChoiceButton): void {
    const count = columnsOfDesign(type.toUpperCase());
    // The method name is put together from the count, so 'Two-Column' calls convertTo2column.
    // Renaming those methods breaks this call without a type error here.
    this.varnel.communicate(
      'selectedWidgetPanel',
      count ? `convertTo${count}column` : 'dummyMethod',
    );
  }
}

publish('varnel.appstore.LayoutListPanel', LayoutListPanel);
