import '#phone/savedViews/saveAsView';
