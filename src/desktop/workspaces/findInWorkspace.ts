import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { Component } from '../toolkit/base/component';
import type { Container } from '../toolkit/base/container';

/** Returns the component with this id in the workspace on show. The code of the workspace may still be loading. */
export function findInWorkspace(itemId?: string): Component | undefined {
  const workspace = workspaceMetadata.getCurrentWorkspace() as Partial<Container> | null;
  return itemId ? workspace?.find?.('itemId', itemId)[0] : undefined;
}
