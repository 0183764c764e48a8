/*
 * Turns the fields into a form definition, registers it, and returns a form that creates its
 * manager and view when it is opened. The caller passes in how the view is drawn, so the rest is
 * equal for all bindings.
 */
import { VFR } from '../../src/forms/definitions/definitionRegistry';
import { FormManager } from '../../src/forms/manager/formManager';
import '../../src/modules/FORM_FRAMEWORK';
import { type Contender, choices } from './fields';

const itemsByKind = {
  text: { itemType: 'TEXT' },
  number: { itemType: 'TEXT', vType: 'NUMBER' },
  flag: { itemType: 'CHECKBOX', rawKeys: ['Y'], rawValues: ['Yes'] },
  choice: { itemType: 'COMBO', rawKeys: choices, rawValues: choices, includeSelectInd: 'Y' },
  date: { itemType: 'DATE' },
} as const;

/** Bindings add the view of a form to the page in different ways. */
type Draw = (manager: FormManager, elem: HTMLElement) => void;

export const ownForm =
  (draw: Draw): Contender =>
  (elem, fields) => {
    // Forms of 300 and 900 fields get separate definitions, while each new try with 300 registers
    // FORM_OF_300 again.
    const formId = `FORM_OF_${fields.length}`;
    VFR.addFormDef(formId, {
      formId,
      formInd: 'Y',
      labelAlignType: 'TOP',
      totalColumns: '1',
      children: fields.map(({ id, label, kind }) => ({
        itemId: id,
        plainLbl: label,
        visibleInd: 'Y',
        editableInd: 'Y',
        ...itemsByKind[kind],
      })),
    });
    // Set by open, so the other two methods may be called only after it.
    let manager: FormManager;
    return {
      open() {
        manager = new FormManager({ formId });
        draw(manager, elem);
      },
      valueAt: (id) => manager.model.getValue(id),
      close: () => manager.destroy(),
    };
  };
