import { vq } from '#core/root';
// The desktop's own operation takes the place of this one, so it has to come later.
import { openPreferences } from '#kit/actions/showPreferences';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

vq.showPreferences = () =>
  openPreferences(['FORM_CONTAINER'], { WSLIST: workspaceMetadata.getWorkspacesDetail() });
