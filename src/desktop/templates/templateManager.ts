import { vq } from '#core/root';
import { getFile } from '#workspace/templates/templateFiles';
import { TemplateManager } from '#workspace/templates/templateManager';

// The desktop's server only knows the plain address of a template, so no version is added to it.
vq.templateManager = new TemplateManager(getFile);
