import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { FormContainer } from '#kit/fields/container/formContainer';
import './binding';

publish('vq.lib.formContainerAppRenderer', FormContainer);
// A form takes a window here, also where the place of a widget is asked for.
for (const LAYOUT of ['APP', 'WINDOW'] as const) {
  VLCR.registerCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT }, FormContainer);
}
