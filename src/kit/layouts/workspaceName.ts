import { plainText } from '#core/dialogs/plainText';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { htmlDecode } from '#core/values/texts';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

declare global {
  interface VqRoot {
    workspaceDisplayName: typeof workspaceDisplayName;
  }
}

/** Gives text, never markup: users name their workspaces themselves, and the server writes character references. */
export function workspaceDisplayName(workspaceId: string, displayName = ''): string {
  const workspace = workspaceMetadata
    .getWorkspaces()
    .findLast(({ WORKSPACE_ID }) => WORKSPACE_ID === workspaceId);
  return (
    plainText(VRB.getBundleValue(workspace?.BUNDLE_KEY, displayName)) ||
    htmlDecode(displayName) ||
    workspaceId ||
    frameworkText('VARNEL_TECHNOLOGY')
  );
}

vq.workspaceDisplayName = workspaceDisplayName;
