import '../kit/menus/listContext';
