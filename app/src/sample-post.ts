export const textBlocks = `<!-- vt:heading -->
<h2 class="vt-block-heading">A morning on the coast</h2>
<!-- /vt:heading -->

<!-- vt:paragraph -->
<p>We left before sunrise, with <strong>one thermos</strong>, <em>two sandwiches</em> and a map that was <s>wrong</s> old. The path starts <a href="https://example.com/harbour">behind the harbour</a>.</p>
<!-- /vt:paragraph -->

<!-- vt:paragraph {"align":"center"} -->
<p class="has-text-align-center">Take the stairs,<br>not the road.</p>
<!-- /vt:paragraph -->

<!-- vt:heading {"level":3} -->
<h3 class="vt-block-heading">What to bring</h3>
<!-- /vt:heading -->

<!-- vt:list -->
<ul class="vt-block-list"><!-- vt:list-item -->
<li>Something warm<!-- vt:list -->
<ul class="vt-block-list"><!-- vt:list-item -->
<li>Tea</li>
<!-- /vt:list-item -->

<!-- vt:list-item -->
<li>A scarf</li>
<!-- /vt:list-item --></ul>
<!-- /vt:list --></li>
<!-- /vt:list-item -->

<!-- vt:list-item -->
<li>Dry socks</li>
<!-- /vt:list-item --></ul>
<!-- /vt:list -->

<!-- vt:list {"ordered":true} -->
<ol class="vt-block-list"><!-- vt:list-item -->
<li>Down to the water</li>
<!-- /vt:list-item -->

<!-- vt:list-item -->
<li>Along the wall</li>
<!-- /vt:list-item --></ol>
<!-- /vt:list -->

<!-- vt:quote -->
<blockquote class="vt-block-quote"><!-- vt:paragraph -->
<p>The sea is never late.</p>
<!-- /vt:paragraph --><cite>The ferryman</cite></blockquote>
<!-- /vt:quote -->

<!-- vt:pullquote -->
<figure class="vt-block-pullquote"><blockquote><p>Nobody spoke until the second cup.</p></blockquote></figure>
<!-- /vt:pullquote -->

<!-- vt:preformatted -->
<pre class="vt-block-preformatted">High tide   06:12
Low tide    12:31</pre>
<!-- /vt:preformatted -->

<!-- vt:code -->
<pre class="vt-block-code"><code>const depth = tide(now) - draught;</code></pre>
<!-- /vt:code -->

<!-- vt:verse -->
<pre class="vt-block-verse">Grey on grey,
    and then the gulls.</pre>
<!-- /vt:verse -->

`;

export const mediaBlocks = `<!-- vt:image {"sizeSlug":"large"} -->
<figure class="vt-block-image size-large"><img src="https://example.com/media/lighthouse.jpg" alt="A lighthouse in the fog"/><figcaption class="vt-element-caption">The lighthouse at <em>six</em></figcaption></figure>
<!-- /vt:image -->

<!-- vt:gallery {"linkTo":"none"} -->
<figure class="vt-block-gallery has-nested-images columns-default is-cropped"><!-- vt:image {"sizeSlug":"large"} -->
<figure class="vt-block-image size-large"><img src="https://example.com/media/boats.jpg" alt="Boats"/></figure>
<!-- /vt:image -->

<!-- vt:image {"sizeSlug":"large"} -->
<figure class="vt-block-image size-large"><img src="https://example.com/media/nets.jpg" alt="Nets"/></figure>
<!-- /vt:image --><figcaption class="blocks-gallery-caption vt-element-caption">In the harbour</figcaption></figure>
<!-- /vt:gallery -->

<!-- vt:video -->
<figure class="vt-block-video"><video controls src="https://example.com/media/waves.mp4"></video></figure>
<!-- /vt:video -->

<!-- vt:audio -->
<figure class="vt-block-audio"><audio controls src="https://example.com/media/gulls.mp3"></audio></figure>
<!-- /vt:audio -->

<!-- vt:file {"href":"https://example.com/media/tides.pdf"} -->
<div class="vt-block-file"><a href="https://example.com/media/tides.pdf">Tide table</a><a href="https://example.com/media/tides.pdf" class="vt-block-file__button vt-element-button" download>Download</a></div>
<!-- /vt:file -->

<!-- vt:cover {"url":"https://example.com/media/cliff.jpg","dimRatio":50,"isDark":false} -->
<div class="vt-block-cover is-light"><span aria-hidden="true" class="vt-block-cover__background has-background-dim"></span><img class="vt-block-cover__image-background" alt="" src="https://example.com/media/cliff.jpg" data-object-fit="cover"/><div class="vt-block-cover__inner-container"><!-- vt:paragraph {"align":"center"} -->
<p class="has-text-align-center">The cliff</p>
<!-- /vt:paragraph --></div></div>
<!-- /vt:cover -->

<!-- vt:media-text {"mediaType":"image"} -->
<div class="vt-block-media-text is-stacked-on-mobile"><figure class="vt-block-media-text__media"><img src="https://example.com/media/cafe.jpg" alt="A café"/></figure><div class="vt-block-media-text__content"><!-- vt:paragraph -->
<p>The café opens at eight.</p>
<!-- /vt:paragraph --></div></div>
<!-- /vt:media-text -->

`;

export const otherBlocks = `<!-- vt:nextpage -->
<!--nextpage-->
<!-- /vt:nextpage -->

<!-- vt:more -->
<!--more-->
<!-- /vt:more -->

<!-- vt:spacer -->
<div style="height:100px" aria-hidden="true" class="vt-block-spacer"></div>
<!-- /vt:spacer -->

<!-- vt:buttons -->
<div class="vt-block-buttons"><!-- vt:button -->
<div class="vt-block-button"><a class="vt-block-button__link vt-element-button" href="https://example.com/map">Open the map</a></div>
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

<!-- vt:group -->
<div class="vt-block-group"><!-- vt:paragraph -->
<p>Bring the dog, keep it on the lead.</p>
<!-- /vt:paragraph --></div>
<!-- /vt:group -->

<!-- vt:latest-posts /-->

<!-- vt:shortcode -->
[timetable line="7"]
<!-- /vt:shortcode -->

<!-- vt:rss {"feedURL":"https://example.com/feed"} /-->`;

/** Sample content to try the editor with: a post with most kinds of blocks. */
export const initialHtmlTessaro = textBlocks + mediaBlocks + otherBlocks;
