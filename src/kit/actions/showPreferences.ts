import { vq } from '#core/root';
import { withForm } from '../launching/withForm';

declare global {
  interface VqRoot {
    showPreferences: typeof showPreferences;
  }
}

const containerId = 'UPDATE_PREF_FORM_CONTAINER';

function showPreferences(): void {
  withForm(
    'UPDATE_PREF_FORM',
    ['FORM_CONTAINER', 'WSPACE_PREF_FORMS'],
    (form) =>
      WUXFORMCONTAINER?.getWindowByFormObj(form, containerId, undefined, () => form.destroy()),
    true,
  );
}

vq.showPreferences = showPreferences;
