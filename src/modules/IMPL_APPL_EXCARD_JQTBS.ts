import '#phone/heads/excard/excard';
