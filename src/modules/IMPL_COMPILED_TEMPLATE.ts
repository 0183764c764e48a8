import '#marketplace/common/templateHelpers/helpers';
import 'templates:IMPL_COMPILED_TEMPLATE';
