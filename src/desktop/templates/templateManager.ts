import { vq } from '#core/root';
import { getFile } from '#workspace/templates/templateFiles';
import { TemplateManager } from '#workspace/templates/templateManager';

// The desktop's server answers for a template's address as it stands, so no version is added to it.
vq.templateManager = new TemplateManager(getFile);
