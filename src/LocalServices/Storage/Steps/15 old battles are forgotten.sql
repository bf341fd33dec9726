-- A report is sent again within minutes. Without an end to it, each match that was ever played would stay.
CREATE INDEX battles_by_age ON battles(COALESCE(settled, started));
