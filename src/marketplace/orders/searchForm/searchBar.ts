import { VFLR } from '#core/registries/handlerRegistries';
import { publish } from '#core/registries/publish';
import { VRB } from '#core/texts/resourceBundle';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { widgets } from '#workspace/widgets/widgets';

const buttonId = 'Zav_Search_Button';

/** Labels are markup. */
function showMagnifier(this: FormManager): void {
  const text = VRB.getBundleValue('fulfilment', 'SEARCH');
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

/** Finds orders by their number, in the list of goods that is on the same screen. */
class SearchBarListener {
  readonly fm: FormManager;

  constructor({ fm }: { fm: FormManager }) {
    this.fm = fm;
  }

  registerHandlers(): void {
    const { fm } = this;
    fm.registerHandler(VFEC.PRE_INITIALIZE, () => fm.add_to_queue(showMagnifier, fm));
    fm.registerHandler(VFEC.CLICK, buttonId, search);
  }
}

VFLR.registerListener('ZAV_SEARCH_FORM', SearchBarListener);
publish('vq.form.Zav_SearchBar_Listener', SearchBarListener);
