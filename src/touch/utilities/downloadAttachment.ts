import { publish } from '#core/registries/publish';
import { downloadAttachment } from '#forms/export/attachments';
import '#kit/document/formOutlets';
// The binding's own handler takes the place of this one, so it has to come later.
import '#kit/export/exportHandler';

publish('vq.app.exportHandler', { execute: downloadAttachment });
