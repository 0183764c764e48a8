/*
 * Provides the function behind the preferences button, which reads the workspace details at each
 * call.
 */
import { vq } from '#core/root';
import { openPreferences } from '#kit/actions/openPreferences';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

vq.showPreferences = () =>
  openPreferences({ WSLIST: workspaceMetadata.getWorkspacesDetail() }, ['FORM_CONTAINER']);
