import { inlineTemplate } from '../../builders/widgets';

// The web pages fill a template for each record, and keep what stands in its outer element.

const cell = 'RECORD_CURR="{{RECORD_CURR}}"';

// A visible fault would move the buttons below the list while the user presses one of them.
const fault = (column: string) =>
  `<span class="sr-only" role="alert" column_id="${column}">{{${column}}}</span>`;

export const priceRow = inlineTemplate(`<tr>
<td class="market-cell"><input data-input="true" COLUMN_ID="ARTICLE" ${cell} value="{{ARTICLE}}" aria-label="Article">${fault('ARTICLE_FAULT')}</td>
<td class="market-cell is-number"><input inputmode="decimal" data-input="true" COLUMN_ID="NET_PRICE" ${cell} value="{{NET_PRICE}}" aria-label="Price{{#if ARTICLE}}, {{ARTICLE}}{{/if}}">${fault('PRICE_FAULT')}</td>
<td type="float" column_id="GROSS_PRICE">{{GROSS_PRICE}}</td>
</tr>`);

export const enquiry = inlineTemplate(`<div>
<div class="market-form">
<label>Supplier
<select ITEM_ID="SUPPLIER_ID" data-input="true">
{{#each SUPPLIERS}}<option value="{{SUPPLIER_ID}}">{{SUPPLIER}}</option>{{/each}}
</select></label>
<label>What do you need?
<textarea ITEM_ID="ENQUIRY" data-input="true" rows="4" maxlength="500" aria-describedby="ENQUIRY_FAULT"></textarea></label>
<div ITEM_ID="ENQUIRY_ERR" id="ENQUIRY_FAULT" class="market-fault" role="alert"></div>
<label class="market-choice"><input type="checkbox" ITEM_ID="IS_URGENT" data-input="true" value="Y">It is urgent</label>
<button type="button" class="btn-pos" ITEM_ID="SEND_ENQUIRY" data-action="true">Send</button>
</div>
</div>`);

export const paragraph = inlineTemplate('<div><p class="market-text">{{TEXT}}</p></div>');

/** Both buttons stand in every step, so that "Next" keeps its place. */
export const step = inlineTemplate(`<div>
<div class="market-text">
<p>{{TEXT}}</p>
<p>
<button type="button" class="btn-neg" {{#if IS_FIRST}}disabled{{/if}} data-action="true" COLUMN_ID="BACK" RECORD_CURR="{{RECORD_CURR}}">Back</button>
<button type="button" class="btn-pos" {{#if IS_LAST}}disabled{{/if}} data-action="true" COLUMN_ID="NEXT" RECORD_CURR="{{RECORD_CURR}}">Next</button>
</p>
</div>
</div>`);
