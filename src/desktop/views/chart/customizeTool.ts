import { VACTH } from '#core/registries/handlerRegistries';
import { openCustomizer } from '#kit/charts/openCustomizer';

VACTH.registerHandler('chartCustomizeTool', openCustomizer as (configuration: object) => void);
