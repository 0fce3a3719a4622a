package com.zorvane.shop.wxapi;

import ee.forgr.plugin.capacitor_wechat.WechatResponseActivity;

/** WeChat answers a sign-in by opening the activity of this name. */
public class WXEntryActivity extends WechatResponseActivity {}
