/*
 * Lets scripts start an attachment's download through the global `vq.app.exportHandler.execute`.
 */
import { publish } from '#core/registries/publish';
import { downloadAttachment } from '#forms/export/attachments';
import '#kit/document/forms/formOutlets';

publish('vq.app.exportHandler', { execute: downloadAttachment });
