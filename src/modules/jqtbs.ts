import '../phone/lists/shared/listUtility';
