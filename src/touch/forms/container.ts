import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { FormContainer } from '#kit/fields/container/formContainer';
import './binding';

publish('vq.lib.formContainerAppRenderer', FormContainer);
// A form takes the whole page here, also where a window is asked for.
for (const LAYOUT of ['APP', 'WINDOW'] as const) {
  VLCR.registerCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT }, FormContainer);
}
