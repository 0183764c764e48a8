import '#core/server/encryption/startKeyExchange';
