import '../workspace/multiApp/multiApp';
