import { joinAddress } from '#core/paths/join';
import { VGH } from '#core/registries/globalHandlers';
import { publish } from '#core/registries/publish';
import { page } from '#core/server/page';
import { isEmpty } from '#core/values/kinds';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';

/** A screen takes the logo over with an entry of its own. */
function leadsHome(): boolean {
  const entry = VGH.getData('clickheaderlogo');
  return entry === true || (entry !== false && isEmpty(entry));
}

function openHomePage(): void {
  if (!leadsHome()) return;
  page.open(joinAddress(workspaceMetadata.getContextRoot(), systemPreferences.getHomePageURI()));
}

/** Lets the logo of a header lead to the home page. */
function logoHandler(): void {
  document.getElementById('hlogoclick')?.addEventListener('click', openHomePage);
}

publish('vq.headerlogo.logoHandler', logoHandler);
