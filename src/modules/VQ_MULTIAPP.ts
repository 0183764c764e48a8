import '#workspace/multiApp/multiApp';
