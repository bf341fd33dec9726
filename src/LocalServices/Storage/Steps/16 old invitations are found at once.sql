-- With thousands of them, each new one would look through all for those that have ended.
CREATE INDEX party_invites_by_end ON party_invites(expires);
