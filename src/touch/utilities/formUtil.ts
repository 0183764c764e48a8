/*
 * Makes the helpers for form widgets reachable as the global `vq.form.util`.
 */
import { publish } from '#core/registries/publish';
import { formUtil } from '#kit/widgets/formWidgets';

publish('vq.form.util', formUtil);
