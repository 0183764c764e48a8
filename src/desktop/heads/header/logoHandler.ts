import { joinAddress } from '#core/paths/join';
import { VGH } from '#core/registries/globalHandlers';
import { publish } from '#core/registries/publish';
import { page } from '#core/server/page';
import { isEmpty } from '#core/values/kinds';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { elementWithId } from '#kit/document/markup/controls';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';

/** Says whether the logo opens the home page. A screen may have an entry of its own for the logo. */
function leadsHome(): boolean {
  const entry = VGH.getData('clickheaderlogo');
  return entry === true || (entry !== false && isEmpty(entry));
}

function openHomePage(): void {
  if (!leadsHome()) return;
  page.open(joinAddress(workspaceMetadata.getContextRoot(), systemPreferences.getHomePageURI()));
}

/** Opens the home page when the user presses the logo of a header. */
function logoHandler(): void {
  elementWithId('hlogoclick')?.addEventListener('click', onFirstTap(openHomePage));
}

publish('vq.headerlogo.logoHandler', logoHandler);
