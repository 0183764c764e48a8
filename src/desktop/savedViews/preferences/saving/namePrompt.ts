/*
 * Shows a modal window with one field for a name, and buttons to accept or cancel. The owner
 * passes the function that runs on acceptance and can read the typed name from the window. The
 * button for acceptance does no more than call that function, so closing the window afterwards is
 * up to the owner.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import type { OlderSettings } from '../../../olderForms/base/memberTexts';
import { FluidFormPanel } from '../../../olderForms/fluidForm/fluidFormPanel';
import { OlderTextField, type OlderTextSettings } from '../../../olderForms/text/olderTextField';
import { buttonBar } from '../../../windows/buttonBar';
import { FrameworkWindow } from '../../../windows/frameworkWindow';
import { MultiViewConstants } from '../multiViewConstants';
import { longestName } from './nameFault';

/** Asks for the name of a new view. */
export class NamePrompt extends FrameworkWindow {
  /**
   * Declared fields produce no code. Real ones could be reset to undefined after the base
   * constructor, which would lose what is already stored in them.
   */
  declare private accept: () => void;
  declare private field: OlderTextField;

  constructor(settings: { accept(): void }) {
    super(settings as object);
  }

  override initComponent(): void {
    const name: OlderTextSettings & OlderSettings = {
      id: MultiViewConstants.VIEW_NAME,
      fieldLabel: 'LBL_VIEW_NAME',
      required: true,
      validationType: 'portalSupported',
      allowSpaces: true,
      maxLength: longestName,
    };
    this.field = new OlderTextField(name);
    const accept = {
      itemId: 'viewNameBtnOk',
      label: frameworkText('LBL_OK_BTN', 'OK'),
      // This calls the owner's function, not the button settings of the same name.
      press: () => this.accept(),
    };
    const cancel = {
      itemId: 'dialogBtnCancel',
      label: frameworkText('LBL_CANCEL', 'Cancel'),
      press: () => this.close(),
    };
    // The settings have to be on the object before the base method runs below.
    Object.assign(this, buttonBar([accept, cancel], 1), {
      id: 'PREF_VNAME_WINDOW',
      title: 'LBL_VW_NM_TITLE',
      modal: true,
      toolButtons: ['close'],
      width: 360,
      items: [
        new FluidFormPanel({
          bundleKey: VRB.getFWBundleKey(),
          layout: 'form',
          border: false,
          items: [this.field],
        }),
      ],
    });
    super.initComponent();
  }

  override focus(): void {
    this.field.focus();
  }

  /** Returns the name as the user has typed it. */
  getName(): string {
    return this.field.getText();
  }
}
