import { VLCR } from '#core/registries/componentRegistry';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';

/** Tells the user that the tool does not work with this view. */
export function showUnsupported(): void {
  const config = {
    title: frameworkText('LBL_WARN', 'Warning'),
    message: VRB.getFWBundleValue('APP_TOOL_UNSUPPORT'),
    dialogType: 'ERROR',
  };
  VLCR.createInstance({ COMP_TYPE: 'APP', VIEW_TYPE: 'MODAL_DIALOG' }, config)?.show();
}
