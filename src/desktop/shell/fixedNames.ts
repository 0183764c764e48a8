import { publish } from '#core/registries/publish';
import { exportHandler } from '#kit/export/exportHandler';
import { formUtil } from '#kit/widgets/formWidgets';

// These functions of the kit are published unchanged. Other bindings have their own under the same names.
publish('vq.app.exportHandler', exportHandler);
publish('vq.form.util', formUtil);
