import 'templates:jqtbs_UITEMPLATES';
import { vq } from '../../src/core/root';
import { VFR } from '../../src/forms/definitions/definitionRegistry';
import { FormManager } from '../../src/forms/manager/formManager';
import '../../src/kit/templateHelpers/helpers';
import { preferences } from '../../src/metadata/preferences/preferences';
import '../../src/modules/FORM_FRAMEWORK';
import '../../src/modules/jqtbs_FORM_COMPONENTS';
import '../../src/workspace/templates/templateManager';
import { type Contender, choices } from './fields';

preferences.setLoadCompiledTemplate(true);
vq.templateManager.reInitIsJsFile();

const itemsByKind = {
  text: { itemType: 'TEXT' },
  number: { itemType: 'TEXT', vType: 'NUMBER' },
  flag: { itemType: 'CHECKBOX' },
  choice: { itemType: 'COMBO', rawKeys: choices, rawValues: choices, includeSelectInd: 'Y' },
  date: { itemType: 'DATE' },
} as const;

export const ownForm: Contender = (elem, fields) => {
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
  let manager: FormManager;
  return {
    open() {
      manager = new FormManager({ formId });
      elem.append(manager.getFormView() as HTMLElement);
    },
    valueAt: (id) => manager.model.getValue(id),
    close: () => manager.destroy(),
  };
};
