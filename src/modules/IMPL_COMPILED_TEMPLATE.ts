import '#marketplace/common/templateHelpers/helpers';
import 'templates-on-demand:IMPL_COMPILED_TEMPLATE';
