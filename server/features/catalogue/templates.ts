/*
 * Holds the HTML of the catalogue's records. The names in double braces are fields that screens.ts
 * puts into the records, and those with COLUMN_ID tell which part of a record an action concerns.
 * The tiles and the slides share the attributes that open an offer, so a click on either is
 * reported as one on TITLE.
 */
import { inlineTemplate } from '../../builders/widgets';

// The web pages fill a template for each record, and keep what stands in its outer element.

const opensOffer = 'data-action="true" COLUMN_ID="TITLE" RECORD_CURR="{{RECORD_CURR}}"';

/**
 * The picture's alt text is empty because the title stands beside it. The tick box names the offer
 * in its label, or all boxes would sound alike in a screen reader.
 */
export const offerTile = inlineTemplate(`<div>
<button type="button" class="market-offer" ${opensOffer}>
<img src="{{PICTURE}}" alt="" width="240" height="180">
<strong>{{TITLE}}</strong>
</button>
<span>{{SUPPLIER}}, {{CITY}}</span>
<span class="market-price">{{PRICE_TEXT}}</span>
<label class="market-choice"><input type="checkbox" data-action="true" COLUMN_ID="COMPARE" RECORD_CURR="{{RECORD_CURR}}" aria-label="Compare, {{TITLE}}">Compare</label>
</div>`);

/**
 * The loop runs over the entries of viewsOf, which bring their own NAME, SMALL, PICTURE and LARGE.
 * The slides measure 88 by 66, just as the small pictures are drawn.
 */
export const oneOffer = inlineTemplate(`<div>
<section class="market-one">
<div>
<img class="market-one__picture" src="{{PICTURE}}" alt="{{TITLE}}" width="320" zoom="true" data-zoom-image="{{LARGE_PICTURE}}">
<div fancy-box="true" [img-slideWidth]="88" [img-slideHeight]="66" [min-imgslides]="1" [max-imgslides]="3">
{{#each VIEWS}}<img src="{{SMALL}}" alt="{{NAME}}" data-view-image="{{PICTURE}}" data-large-image="{{LARGE}}">{{/each}}
</div>
</div>
<div>
<h2>{{TITLE}}</h2>
<p class="market-price">{{PRICE_TEXT}}</p>
<p>{{ABOUT}}</p>
<dl>
<dt>Supplier</dt><dd>{{SUPPLIER}}, {{CITY}}</dd>
<dt>Number</dt><dd>{{OFFER_ID}}</dd>
</dl>
</div>
</section>
</div>`);

export const offerSlide = inlineTemplate(`<div>
<button type="button" class="market-offer" ${opensOffer}>
<img src="{{PICTURE}}" alt="" width="180" height="135">
<strong>{{TITLE}}</strong>
</button>
</div>`);

export const newsItem = inlineTemplate(`<div>
<article class="market-news">
<h3>{{TITLE}}</h3>
<p>{{TEXT}}</p>
</article>
</div>`);

/**
 * The rupee sign stands outside the element marked for formatting, which thus holds the bare
 * number.
 */
export const orderRow = inlineTemplate(`<div>
<div class="market-order">
<button type="button" class="market-link" data-action="true" COLUMN_ID="ORDER_NUMBER" RECORD_CURR="{{RECORD_CURR}}">{{ORDER_NUMBER}}</button>
<bdi>₹ <span data-format="true" column_id="ORDER_TOTAL">{{ORDER_TOTAL}}</span></bdi>
<span>{{ORDER_STAGE}}</span>
</div>
</div>`);
