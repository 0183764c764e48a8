import { vq } from '#core/root';
import { openPreferences } from '#kit/actions/openPreferences';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

vq.showPreferences = () =>
  openPreferences({
    WSLIST: workspaceMetadata.getWorkspacesDetail(),
    hash: false,
    target: 'ACC_SERV_WSPACE',
  });
