/*
 * Builds one long post as a string, once, when the module loads. The built-in media supply the
 * addresses of pictures, films and sounds, while their ids are written by hand in the block
 * settings and in classes such as `vt-image-1`. Each of these ids must equal the number given to
 * `at` beside it. `findPost` serves the post as "every-block", and every-block.test.ts searches
 * the string for the opening comment of each registered block type. That search wants a space
 * after the name, so `vt:list-item` does not count as `vt:list`.
 */
import { builtInMedia } from '../host/site/media';

/**
 * Finds media by id, not by position in the array. The `!` only satisfies the type checker: an id
 * that the built-in media lack throws while the template below is filled in, so importing this
 * module fails, and posts.ts with it. The address goes unescaped into both JSON settings and HTML
 * attributes, so it must not contain a double quote. Where a block names its file more than once,
 * each place calls this with the same id: the cover uses `at(6)` in its settings and its `img`,
 * and the file block uses `at(8)` three times.
 */
const at = (id: number) => builtInMedia.find((media) => media.id === id)!.url;

/** A post that contains each block which the phone edition can edit. */
export const everyBlock = `<!-- vt:heading -->
<h2 class="vt-block-heading">Words</h2>
<!-- /vt:heading -->

<!-- vt:paragraph -->
<p>We left before sunrise, with <strong>one flask</strong>, <em>two sandwiches</em> and <a href="https://tessaro.example/about">a map</a> that was <s>wrong</s> old.</p>
<!-- /vt:paragraph -->

<!-- vt:list -->
<ul class="vt-block-list"><!-- vt:list-item -->
<li>Something warm<!-- vt:list {"ordered":true} -->
<ol class="vt-block-list"><!-- vt:list-item -->
<li>Tea</li>
<!-- /vt:list-item -->

<!-- vt:list-item -->
<li>A scarf</li>
<!-- /vt:list-item --></ol>
<!-- /vt:list --></li>
<!-- /vt:list-item -->

<!-- vt:list-item -->
<li>Dry socks</li>
<!-- /vt:list-item --></ul>
<!-- /vt:list -->

<!-- vt:quote -->
<blockquote class="vt-block-quote"><!-- vt:paragraph -->
<p>The sea is never late.</p>
<!-- /vt:paragraph --><cite>The ferryman</cite></blockquote>
<!-- /vt:quote -->

<!-- vt:pullquote -->
<figure class="vt-block-pullquote"><blockquote><p>Nobody spoke until the second cup.</p><cite>The logbook</cite></blockquote></figure>
<!-- /vt:pullquote -->

<!-- vt:verse -->
<pre class="vt-block-verse">Grey on grey,
    and then the gulls.</pre>
<!-- /vt:verse -->

<!-- vt:preformatted -->
<pre class="vt-block-preformatted">High tide   06:12
Low tide    12:31</pre>
<!-- /vt:preformatted -->

<!-- vt:heading -->
<h2 class="vt-block-heading">Pictures, films and sounds</h2>
<!-- /vt:heading -->

<!-- vt:image {"id":1,"sizeSlug":"large","linkDestination":"none"} -->
<figure class="vt-block-image size-large"><img src="${at(1)}" alt="A sailing boat at sunset" class="vt-image-1"/><figcaption class="vt-element-caption">The last boat home</figcaption></figure>
<!-- /vt:image -->

<!-- vt:gallery {"linkTo":"none"} -->
<figure class="vt-block-gallery has-nested-images columns-default is-cropped"><!-- vt:image {"id":2,"sizeSlug":"large","linkDestination":"none"} -->
<figure class="vt-block-image size-large"><img src="${at(2)}" alt="Sand dunes" class="vt-image-2"/></figure>
<!-- /vt:image -->

<!-- vt:image {"id":3,"sizeSlug":"large","linkDestination":"none"} -->
<figure class="vt-block-image size-large"><img src="${at(3)}" alt="Pines" class="vt-image-3"/></figure>
<!-- /vt:image -->

<!-- vt:image {"id":4,"sizeSlug":"large","linkDestination":"none"} -->
<figure class="vt-block-image size-large"><img src="${at(4)}" alt="Lemons" class="vt-image-4"/></figure>
<!-- /vt:image --><figcaption class="blocks-gallery-caption vt-element-caption">On the way</figcaption></figure>
<!-- /vt:gallery -->

<!-- vt:cover {"url":"${at(6)}","id":6,"dimRatio":30} -->
<div class="vt-block-cover"><span aria-hidden="true" class="vt-block-cover__background has-background-dim-30 has-background-dim"></span><img class="vt-block-cover__image-background vt-image-6" alt="" src="${at(6)}" data-object-fit="cover"/><div class="vt-block-cover__inner-container"><!-- vt:paragraph {"align":"center"} -->
<p class="has-text-align-center">A night outside</p>
<!-- /vt:paragraph --></div></div>
<!-- /vt:cover -->

<!-- vt:media-text {"mediaId":4,"mediaType":"image"} -->
<div class="vt-block-media-text is-stacked-on-mobile"><figure class="vt-block-media-text__media"><img src="${at(4)}" alt="Lemons" class="vt-image-4 size-full"/></figure><div class="vt-block-media-text__content"><!-- vt:paragraph -->
<p>The café opens at eight.</p>
<!-- /vt:paragraph --></div></div>
<!-- /vt:media-text -->

<!-- vt:video {"id":7} -->
<figure class="vt-block-video"><video controls src="${at(7)}"></video><figcaption class="vt-element-caption">The tide comes in</figcaption></figure>
<!-- /vt:video -->

<!-- vt:reelix/video {"id":7,"guid":"Film0007"} /-->

<!-- vt:audio {"id":8} -->
<figure class="vt-block-audio"><audio controls src="${at(8)}"></audio></figure>
<!-- /vt:audio -->

<!-- vt:file {"id":8,"href":"${at(8)}"} -->
<div class="vt-block-file"><a href="${at(8)}">The harbour bell</a><a href="${at(8)}" class="vt-block-file__button vt-element-button" download>Download</a></div>
<!-- /vt:file -->

<!-- vt:embed {"url":"https://vimeo.com/1234","type":"video","providerNameSlug":"vimeo","responsive":true,"className":"vt-embed-aspect-16-9 vt-has-aspect-ratio"} -->
<figure class="vt-block-embed is-type-video is-provider-vimeo vt-block-embed-vimeo vt-embed-aspect-16-9 vt-has-aspect-ratio"><div class="vt-block-embed__wrapper">
https://vimeo.com/1234
</div></figure>
<!-- /vt:embed -->

<!-- vt:heading -->
<h2 class="vt-block-heading">Layout</h2>
<!-- /vt:heading -->

<!-- vt:buttons -->
<div class="vt-block-buttons"><!-- vt:button -->
<div class="vt-block-button"><a class="vt-block-button__link vt-element-button" href="https://tessaro.example/about">Open the map</a></div>
<!-- /vt:button -->

<!-- vt:button -->
<div class="vt-block-button"><a class="vt-block-button__link vt-element-button">Write to us</a></div>
<!-- /vt:button --></div>
<!-- /vt:buttons -->

<!-- vt:columns -->
<div class="vt-block-columns"><!-- vt:column -->
<div class="vt-block-column"><!-- vt:paragraph -->
<p>Going out</p>
<!-- /vt:paragraph --></div>
<!-- /vt:column -->

<!-- vt:column -->
<div class="vt-block-column"><!-- vt:paragraph -->
<p>Coming back</p>
<!-- /vt:paragraph --></div>
<!-- /vt:column --></div>
<!-- /vt:columns -->

<!-- vt:zephra/layout-grid {"column1DesktopSpan":6,"column1TabletSpan":4,"column1MobileSpan":4,"column2DesktopSpan":6,"column2TabletSpan":4,"column2MobileSpan":4} -->
<div class="vt-block-zephra-layout-grid column1-desktop-grid__span-6 column1-desktop-grid__row-1 column2-desktop-grid__span-6 column2-desktop-grid__start-7 column2-desktop-grid__row-1 column1-tablet-grid__span-4 column1-tablet-grid__row-1 column2-tablet-grid__span-4 column2-tablet-grid__start-5 column2-tablet-grid__row-1 column1-mobile-grid__span-4 column1-mobile-grid__row-1 column2-mobile-grid__span-4 column2-mobile-grid__row-2"><!-- vt:zephra/layout-grid-column -->
<div class="vt-block-zephra-layout-grid-column vt-block-zephra-layout-grid__padding-none"><!-- vt:paragraph -->
<p>Port</p>
<!-- /vt:paragraph --></div>
<!-- /vt:zephra/layout-grid-column -->

<!-- vt:zephra/layout-grid-column -->
<div class="vt-block-zephra-layout-grid-column vt-block-zephra-layout-grid__padding-none"><!-- vt:paragraph -->
<p>Starboard</p>
<!-- /vt:paragraph --></div>
<!-- /vt:zephra/layout-grid-column --></div>
<!-- /vt:zephra/layout-grid -->

<!-- vt:group -->
<div class="vt-block-group"><!-- vt:paragraph -->
<p>Bring the dog, and keep it on the lead.</p>
<!-- /vt:paragraph --></div>
<!-- /vt:group -->

<!-- vt:separator -->
<hr class="vt-block-separator has-alpha-channel-opacity"/>
<!-- /vt:separator -->

<!-- vt:spacer {"height":"48px"} -->
<div style="height:48px" aria-hidden="true" class="vt-block-spacer"></div>
<!-- /vt:spacer -->

<!-- vt:more -->
<!--more-->
<!-- /vt:more -->

<!-- vt:zephra/paywall /-->

<!-- vt:nextpage -->
<!--nextpage-->
<!-- /vt:nextpage -->

<!-- vt:heading -->
<h2 class="vt-block-heading">From the site</h2>
<!-- /vt:heading -->

<!-- vt:block {"ref":201} /-->

<!-- vt:latest-posts /-->

<!-- vt:search {"label":"Search","buttonText":"Search"} /-->

<!-- vt:social-links -->
<ul class="vt-block-social-links"><!-- vt:social-link {"url":"mailto:ada@tessaro.example","service":"mail"} /-->

<!-- vt:social-link {"url":"https://tessaro.example/feed","service":"feed"} /--></ul>
<!-- /vt:social-links -->

<!-- vt:zephra/contact-info -->
<div class="vt-block-zephra-contact-info"><!-- vt:zephra/email {"email":"ada@tessaro.example"} -->
<div class="vt-block-zephra-email"><a href="mailto:ada@tessaro.example">ada@tessaro.example</a></div>
<!-- /vt:zephra/email -->

<!-- vt:zephra/phone {"phone":"+44 20 7946 0000"} -->
<div class="vt-block-zephra-phone"><a href="tel:+442079460000">+44 20 7946 0000</a></div>
<!-- /vt:zephra/phone -->

<!-- vt:zephra/address {"address":"1 Old Quay","city":"Saltby"} -->
<div class="vt-block-zephra-address"><div class="zephra-address__address zephra-address__address1">1 Old Quay</div><div class="zephra-address__city">Saltby</div></div>
<!-- /vt:zephra/address --></div>
<!-- /vt:zephra/contact-info -->

<!-- vt:shortcode -->
[timetable line="7"]
<!-- /vt:shortcode -->`;
