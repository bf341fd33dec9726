-- A game that got no answer asks again: the same request buys once.
ALTER TABLE purchases ADD COLUMN request TEXT;
CREATE UNIQUE INDEX purchases_by_request ON purchases(player, request);
