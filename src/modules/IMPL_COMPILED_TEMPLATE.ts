import 'templates:IMPL_COMPILED_TEMPLATE';
