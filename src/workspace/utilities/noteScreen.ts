import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

let recordsLeft = 0;

/** Call this when the user goes on from a record whose screen stays, such as from one incident to the next. */
export function leaveRecord(): void {
  recordsLeft += 1;
}

/**
 * Returns a function that says whether the user is still on the present screen, and at the same record. Ask it after a
 * wait, before anything opens: it would cover whatever the user is doing by then, and seem to belong to that.
 */
export function noteScreen(): () => boolean {
  const screen = () => {
    const workspace = workspaceMetadata.getCurrentWorkspace();
    // On the landing page, the last workspace is still the current one, but has ended.
    const hasEnded = Boolean(workspace?.hasEnded);
    return [workspaceMetadata.getCurrentWorkspaceId(), workspace, hasEnded, recordsLeft];
  };
  const noted = screen();
  return () => screen().every((part, index) => part === noted[index]);
}
