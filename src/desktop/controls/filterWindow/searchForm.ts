/*
 * Puts a filter form and a Search button in a panel; the button and the form's submit both read
 * the form and pass the result to the header, unless a value is wrong.
 */
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { Panel } from '../../toolkit/panel/panel';
import type { SearchFormSettings } from '../../widgets/header/headerTypes';
import { FilterForm } from './filterForm';

/** The form above the view of a search widget, which only shows records after a search. */
export class SearchForm extends Panel {
  constructor({ id, mvConf, vmd, name }: SearchFormSettings) {
    const fields = mvConf.mvh?.getColumnFilters() ?? {};
    const form = new FilterForm({ view: vmd, fields });
    // Looks up the header at each search, so one that is attached later is found too.
    const search = () => {
      const chosen = form.read();
      if (chosen) mvConf.mvh?.search(chosen);
    };
    form.on('submit', search);
    const text = frameworkText('LBL_SEARCH', 'Search');
    super({
      id,
      title: name,
      items: form,
      buttons: [{ xtype: 'button', text, cls: 'portal_pos_btn', handler: search }],
    });
  }
}

publish('vq.view.SearchForm', SearchForm);
