/*
 * Registers the field classes and the form wrapper, and publishes the wrapper and
 * WUXFormComponents under global names, all as a side effect of the import.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { WUXFormComponents } from '#kit/fields/demo/formComponents';
import { registerFieldClasses } from '#kit/fields/fieldTable';
import { LibFormWrapper } from '#kit/fields/form/formWrapper';
import './binding';

registerFieldClasses();
publish('vq.lib.form.WUXFormComponents', WUXFormComponents);
publish('vq.lib.LibFormWrapper', LibFormWrapper);
VLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, LibFormWrapper);
