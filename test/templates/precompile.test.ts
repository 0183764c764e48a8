/*
 * Compares templates that the build has precompiled with the same texts compiled by Handlebars
 * itself, over many true and false values. Both sides get the same condition helpers. The
 * precompiled code is loaded as a module and handed to the engine before it draws.
 */
import Handlebars from 'handlebars';
import { expect, it } from 'vitest';
import { conditions } from '#kit/templateHelpers/conditions';
import { engine, holds, named } from '#workspace/templates/engine';
import { precompile } from '../../scripts/templates/precompile.ts';

engine.registerHelper(conditions);

/**
 * Handlebars takes an empty list for false but an empty object for true, and 0 for false unless
 * includeZero is set.
 */
const contexts = [
  ...[true, false, 0, 1, '', 'Y', 'N', Number.NaN, null, undefined, [], [0], {}, () => []],
  new engine.SafeString(''),
  function (this: { other: unknown }) {
    return this.other;
  },
].map((value) => ({ value, other: 'Y', list: [value, 'Y'] }));

/** Loads a template as the app does if the template is in a file of its own. */
async function load(text: string) {
  // The script takes holds and named as parameters, as a data URL has no folder from which to
  // import them.
  const script = `export default (holds, named) => (${precompile(text)});`;
  const { default: make } = await import(
    /* @vite-ignore */ `data:text/javascript,${encodeURIComponent(script)}`
  );
  return engine.template(make(holds, named));
}

it.each([
  '{{#if value}}yes{{/if}}',
  '{{#if value}}yes{{else}}no {{other}}{{/if}}',
  '{{#if value includeZero=true}}yes{{else}}no{{/if}}',
  '{{^if value}}no{{else}}yes{{/if}}',
  '{{#if value}}1{{else if other}}2{{else}}3{{/if}}',
  '{{#unless value}}no{{/unless}}',
  '{{#unless value}}no{{else}}yes{{/unless}}',
  '{{#condchk value other}}same{{else}}other{{/condchk}}',
  '{{#condnotequals value "Y"}}other{{else}}same{{/condnotequals}}',
  '{{#if_one_equals value "N" other}}one{{else}}none{{/if_one_equals}}',
  '{{#if (condchk value "Y")}}same{{/if}} {{condchk value "Y"}}',
  '{{#each list}}{{#if this}}{{@index}}{{#if @last}}{{@root.other}}{{/if}}{{/if}}{{/each}}',
  '{{#each list}}{{#if @first}}-{{else}}{{this}}{{../other}}{{/if}}{{/each}}',
  '{{#if list.length}}{{#if list.[0]}}{{list.[0].length}}{{/if}}{{#with list}}{{length}}{{/with}}{{list.[1]}}{{/if}}',
  '{{#if other}}{{#list}}<{{#if @last}}{{this}}{{../other}}{{/if}}>{{/list}}{{else}}{{^list}}none{{/list}}{{/if}}',
  '{{#if list}}{{#each list}}{{#unless @first}}{{@index}}{{#each ../list}}{{@index}}{{../length}}{{/each}}{{/unless}}{{/each}}{{/if}}',
  '{{#each list as |one|}}{{#if one}}{{one}}{{/if}}{{/each}}',
])('the build draws %s as the engine does', async (text) => {
  const template = await load(text);
  // An environment of its own keeps these helpers out of the global Handlebars.
  const compiler = Handlebars.create();
  compiler.registerHelper(conditions);
  const compiled = compiler.compile(text);
  for (const context of contexts) {
    // The value serves as the message, so a failure tells which context differs.
    expect(template(context), String(context.value)).toBe(compiled(context));
  }
});

it('a condition is plain code, unless it needs its helper', async () => {
  const text = '{{#if a}}{{b}}{{/if}}{{#condchk a "Y"}}{{b}}{{/condchk}}';
  // Handlebars wraps the body of a block in a program if a helper has to call it.
  expect(precompile(text)).not.toContain('program');
  // With two arguments, the condition stays with its helper, which throws when the template is
  // drawn, not when it is loaded.
  const faulty = await load('{{#if a b}}{{/if}}');
  expect(() => faulty({})).toThrow('exactly one argument');
});
