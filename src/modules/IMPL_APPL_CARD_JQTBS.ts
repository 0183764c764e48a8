import '#phone/heads/card/card';
