import '../../orders/details/parts/helpers';
import '../../services/templateHelpers/helpers';
