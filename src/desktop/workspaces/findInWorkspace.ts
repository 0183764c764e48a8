import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { Component } from '../toolkit/base/component';
import type { Container } from '../toolkit/base/container';

/** Returns what has the id in the workspace on show, whose code may still be on its way. */
export function findInWorkspace(itemId?: string): Component | undefined {
  const workspace = workspaceMetadata.getCurrentWorkspace() as Partial<Container> | null;
  return itemId ? workspace?.find?.('itemId', itemId)[0] : undefined;
}
