import '../kit/lists/filters/filterState';
import '../phone/lists/shared/listUtility';
