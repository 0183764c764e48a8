import '#phone/lists/shared/keyNavigator';
