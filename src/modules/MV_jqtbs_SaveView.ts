import '../phone/savedViews/saveAsView';
