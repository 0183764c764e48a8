import { vq } from '#core/root';
import { withForm } from '../launching/withForm';

declare global {
  interface VqRoot {
    showPreferences: typeof showPreferences;
  }
}

function showPreferences(): void {
  withForm(
    'UPDATE_PREF_FORM',
    ['FORM_CONTAINER', 'WSPACE_PREF_FORMS'],
    (manager) => WUXFORMCONTAINER?.getWindowByFormObj(manager, 'UPDATE_PREF_FORM_CONTAINER'),
    true,
  );
}

vq.showPreferences = showPreferences;
