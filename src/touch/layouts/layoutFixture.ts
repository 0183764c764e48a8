/*
 * Sets up a touch screen for browser tests. The imports load the modules that the layouts rely on,
 * and openLayout fills the workspaces, texts and preferences before it builds the page and starts
 * the viewport on it.
 */
import { vi } from 'vitest';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import '#kit/viewBase';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import { preferences } from '#metadata/preferences/preferences';
import '../page/gestures';
import '../shell/applicationContainer';
import { TouchViewport } from '../shell/viewport';
import { usePrecompiledTemplates } from '../templateFixture';
import './card/cardMaster';
import './heads/heads';
import './masters/bannerPage';

export const findAll = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
/**
 * The cast hides that the result is undefined when nothing matches, which tests use to check that
 * an element is gone.
 */
export const find = (selector: string) => findAll(selector)[0] as HTMLElement;

/**
 * The second name contains markup, so tests can tell whether names are shown as plain text.
 */
const names = ['Lists', '<i>Payments</i>', 'Windows', 'Widgets', 'Sales charts', ''];

/** Opens the screen as the start does, with six workspaces of which the last one has no name. */
export function openLayout(layout: string): void {
  usePrecompiledTemplates();
  // The ids count from zero, so 'Sales charts' at index 4 becomes WS_4.
  const workspaces: WorkspaceDefinition[] = names.map((WORKSPACE_DISPLAY_NM, index) => ({
    WORKSPACE_ID: `WS_${index}`,
    WORKSPACE_DISPLAY_NM,
    SYSTEM_WORKSPACE_IND: 'Y',
    WD_CHANNEL_ID: 'A',
  }));
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES: workspaces });
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_COPYRIGHTS: 'Sample', VARNEL_TECHNOLOGY: 'App' });
  vq.HashManager = { setHash: vi.fn(), getHashData: () => ({}) } as never;
  preferences.setApplicaionLayout(layout);
  document.body.innerHTML = `<div id="app">
    <div id="HEADER_DIV"></div><div id="CONTENT_DIV"></div><div id="FOOTER_DIV"></div>
  </div>`;
  // Comes last, because the element it is given exists only once the body has been replaced.
  new TouchViewport({ elem: find('#CONTENT_DIV') });
}
