import { bundleMarkup } from '#core/texts/bundleText';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { widgets } from '#workspace/widgets/widgets';
import { listenToForm } from '../../common/forms/formListener';

const buttonId = 'Zav_Search_Button';

/** The label is markup, so it can show an icon. */
function showMagnifier(this: FormManager): void {
  const text = bundleMarkup('fulfilment', 'SEARCH');
  this.findField(buttonId)?.setFieldLabel?.(`<i class="flaticon-search"></i> ${text}`);
}

function search(form: FormManager): void {
  showMagnifier.call(form);
  widgets.getWidget('ORDERS_APP')?.applyFilter([
    {
      columnId: 'contract_number',
      filterType: 'string',
      filterCondition: 'contains',
      value: form.model.getValue('Zav_Search_Text_Field') ?? '',
    },
  ]);
}

/** Searches the list of goods on the same screen by the orders' numbers. */
function attachSearch(form: FormManager): void {
  form.registerHandler(VFEC.PRE_INITIALIZE, () => form.add_to_queue(showMagnifier, form));
  form.registerHandler(VFEC.CLICK, buttonId, search);
  // Nobody minds losing what they have searched for.
  form.registerHandler(VFEC.CHANGE, 'Zav_Search_Text_Field', () =>
    form.model.setDataChanged(false),
  );
}

listenToForm('ZAV_SEARCH_FORM', attachSearch, 'vq.form.Zav_SearchBar_Listener');
