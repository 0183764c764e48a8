import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { openNewWindow } from '#kit/actions/openNewWindow';
import { openPreferences } from '#kit/actions/openPreferences';
import { exportHandler } from '#kit/export/exportHandler';
import { formUtil } from '#kit/widgets/formWidgets';

// The phone uses these operations of the kit. Other bindings publish their own under the same names.
vq.openNewWindow = openNewWindow;
vq.showPreferences = () => openPreferences();
publish('vq.app.exportHandler', exportHandler);
publish('vq.form.util', formUtil);
