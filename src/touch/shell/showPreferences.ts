import { vq } from '#core/root';
// The binding's own operation takes the place of this one, so it has to come later.
import { openPreferences } from '#kit/actions/showPreferences';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

vq.showPreferences = () =>
  openPreferences(['FORM_CONTAINER', 'WSPACE_PREF_FORMS'], {
    WSLIST: workspaceMetadata.getWorkspacesDetail(),
    hash: false,
    target: 'ACC_SERV_WSPACE',
  });
