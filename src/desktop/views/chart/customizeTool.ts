/*
 * Importing this module is enough to make openCustomizer available under the name
 * chartCustomizeTool.
 */
import { VACTH } from '#core/registries/handlerRegistries';
import { openCustomizer } from '#kit/widgets/frame/openCustomizer';

VACTH.registerHandler('chartCustomizeTool', openCustomizer as (configuration: object) => void);
