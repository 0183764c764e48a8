import '../marketplace/common/templateHelpers';
import 'templates:IMPL_COMPILED_TEMPLATE';
