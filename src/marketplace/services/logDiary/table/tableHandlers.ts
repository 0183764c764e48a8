import '../../templateHelpers/helpers';
