import { publish } from '#core/registries/publish';
import { exportHandler } from '#kit/export/exportHandler';
import { formUtil } from '#kit/widgets/formWidgets';

// The desktop has these of the kit as they are. Other bindings have their own under the same names.
publish('vq.app.exportHandler', exportHandler);
publish('vq.form.util', formUtil);
