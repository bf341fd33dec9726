/*
 * Answers the links from letters: one marks an account's e-mail address as verified, the other
 * lets its owner choose a new password. Both enter through InTurn, which sets the language and
 * passes the work to the visitors' turns, then look the code up with Letters and end in Show,
 * which writes the HTML. The code is looked up inside the same database write that uses it up, so
 * that it works once. An unknown, used or expired code gets the same page.
 */
using System.Net;
using Microsoft.AspNetCore.Http.Features;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>The pages that the links in letters open in a browser.</summary>
sealed class LetterPages(Store store, Visitors visitors, ServiceTexts texts, TimeProvider clock)
{
    const string c_TooOld = "@Page_TooOld";
    const int c_LongestForm = 4096;

    public Task Verify(HttpContext http) => InTurn(http, ShowVerified);
    public Task Reset(HttpContext http) => InTurn(http, ShowReset);

    async Task ShowVerified(HttpContext http)
    {
        var code = http.Request.Query["code"].ToString();
        var verified = await Change(http, data =>
        {
            // Lookup, use and update share one write: of two clicks on the same link, the later
            // finds no code and is told that it is too old.
            if (Letters.AccountOf(data, code, Letters.Verify, clock.GetUtcNow()) is not { } account) return false;
            Letters.UseUp(data, account, Letters.Verify);
            return data.Run("UPDATE accounts SET verified = 1 WHERE id = ?1", account) == 1;
        });
        await Show(http, verified ? "@Page_Verified" : c_TooOld);
    }

    async Task ShowReset(HttpContext http)
    {
        var code = http.Request.Query["code"].ToString();
        // Without a matching code no account is found and email stays null. Looking does not use
        // the code up, so the link survives opening the page and passwords that are refused.
        var (email, username) = store.Read(data => data.First("SELECT email, username FROM accounts WHERE id = ?1", static row => (row.Text(0), row.Text(1)), Letters.AccountOf(data, code, Letters.Reset, clock.GetUtcNow())));
        if (email == null)
        {
            await Show(http, c_TooOld);
            return;
        }
        if (!HttpMethods.IsPost(http.Request.Method))
        {
            await Show(http, "@Page_Choose", withForm: true);
            return;
        }

        // Must come before the form is read: once reading has begun, the server refuses to change
        // the limit.
        http.Features.GetRequiredFeature<IHttpMaxRequestBodySizeFeature>().MaxRequestBodySize = c_LongestForm;
        var password = (await http.Request.ReadFormAsync())["password"].ToString();
        if (!AccountRules.IsPassword(password))
        {
            await Show(http, "@Page_TooShort", withForm: true);
            return;
        }
        if (EasyPasswords.Contains(password, username, email))
        {
            await Show(http, "@Refused.EasyPassword", withForm: true);
            return;
        }
        // Hashed outside the write, so that nobody else who writes waits for it. The code may be
        // used up or expire meanwhile, which is why it is looked up again below.
        var hash = await Passwords.Hash(password, RequestBody.AddressOf(http.Request));
        var changed = await Change(http, data =>
        {
            if (Letters.AccountOf(data, code, Letters.Reset, clock.GetUtcNow()) is not { } account) return false;
            Letters.UseUp(data, account, Letters.Reset);
            // A new password ends the sessions begun under the old one. The custom ids go too, as
            // each lets its holder in without any password.
            data.Run("DELETE FROM sessions WHERE account = ?1 OR player = (SELECT player FROM accounts WHERE id = ?1)", account);
            data.Run("DELETE FROM custom_ids WHERE player = (SELECT player FROM accounts WHERE id = ?1)", account);
            // Whoever holds this code has read the letter, so the address counts as verified as
            // well.
            return data.Run("UPDATE accounts SET password = ?2, verified = 1 WHERE id = ?1", account, hash) == 1;
        });
        await Show(http, changed ? "@Page_Done" : c_TooOld);
    }

    ValueTask<bool> Change(HttpContext http, Func<Database, bool> work) => visitors.Turns.Change(RequestBody.AddressOf(http.Request), () => store.WriteInTurn(work));

    Task InTurn(HttpContext http, Func<HttpContext, Task> show)
    {
        if (http.Request.Query[Letters.c_Language].ToString() is { Length: > 0 } language) ServiceTexts.Asked = language;
        return visitors.Show(http, Turns.c_Change, () => show(http));
    }

    Task Show(HttpContext http, string text, bool withForm = false)
    {
        http.Response.ContentType = "text/html; charset=utf-8";
        // The page's own address contains the code, and browsers would otherwise pass it on to
        // sites opened from here.
        http.Response.Headers["Referrer-Policy"] = "no-referrer";
        // With no action given, the form posts to the address it came from, so the code in the
        // query comes along. The minlength binds only the browser; ShowReset checks again.
        var form = withForm ? $$"""<form method="post"><input type="password" name="password" minlength="8" autocomplete="new-password" placeholder="{{WebUtility.HtmlEncode(texts.Say("@Ui_Password"))}}" autofocus> <button>{{WebUtility.HtmlEncode(texts.Say("@Page_Save"))}}</button></form>""" : "";
        return http.Response.WriteAsync($$"""
            <!doctype html><html lang="{{texts.Culture}}"><meta name="viewport" content="width=device-width"><title>PawBrawl: {{WebUtility.HtmlEncode(texts.Say("@UserMenu.Heading"))}}</title>
            <style>body { font: 18px/1.4 system-ui; background: #fff4dc; color: #4a3425; max-width: 30em; margin: 16vh auto; padding: 0 1.2em; text-align: center; text-wrap: balance; word-break: auto-phrase }
            :lang(ko) body { word-break: keep-all } h1 { font-size: 1.5em }
            input, button { font: inherit; margin: .3em 0; padding: .4em .8em; border-radius: .6em; border: 2px solid #4a3425 } button { background: #8fd14f }</style>
            <h1>PawBrawl</h1><p>{{WebUtility.HtmlEncode(texts.Say(text))}}</p>{{form}}
            """);
    }
}
