import { publish } from '#core/registries/publish';
import { downloadAttachment } from '#forms/export/attachments';
import '#kit/document/formOutlets';

publish('vq.app.exportHandler', { execute: downloadAttachment });
